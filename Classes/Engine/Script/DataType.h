#pragma once

#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>

// The expression language of the texts. Its values, its errors and the nodes that a parsed expression consists of.
namespace vorlane::NativeLang {

class Interpreter;
class DataType;
using DataTypePtr = std::shared_ptr<DataType>;

// A mistake in a pack or in the expression of a text.
class ParseException : public std::runtime_error {
public:
    ParseException(int line, const std::string& message);
};

// An expression that can't be evaluated.
class RuntimeException : public std::runtime_error {
public:
    explicit RuntimeException(const std::string& message);
};

// A node of a parsed expression.
class Resolvable {
public:
    virtual ~Resolvable() = default;
    virtual DataTypePtr resolve(Interpreter& interpreter) = 0;
};

// A value. Values never change; each kind says how it reads as another one.
class DataType : public Resolvable, public std::enable_shared_from_this<DataType> {
public:
    DataTypePtr resolve(Interpreter&) override { return shared_from_this(); }

    bool equals(const DataType& other) const;
    virtual std::string asString() const = 0;
    virtual uint32_t asUInt32() const = 0;
    virtual bool asBool() const = 0;
    virtual bool isNull() const { return false; }

private:
    virtual bool equalsValue(const DataType& other) const = 0;
};

class DataTypeString : public DataType {
public:
    explicit DataTypeString(std::string value) : _value(std::move(value)) {}

    std::string asString() const override { return _value; }
    uint32_t asUInt32() const override;  // throws std::invalid_argument or std::out_of_range for what is no number
    bool asBool() const override { return !_value.empty(); }

private:
    bool equalsValue(const DataType& other) const override { return _value == other.asString(); }

    const std::string _value;
};

class DataTypeUInt32 : public DataType {
public:
    explicit DataTypeUInt32(uint32_t value) : _value(value) {}

    std::string asString() const override { return std::to_string(_value); }
    uint32_t asUInt32() const override { return _value; }
    bool asBool() const override { return _value != 0; }

private:
    bool equalsValue(const DataType& other) const override { return _value == other.asUInt32(); }

    const uint32_t _value;
};

class DataTypeBool : public DataType {
public:
    explicit DataTypeBool(bool value) : _value(value) {}

    std::string asString() const override { return _value ? "1" : ""; }
    uint32_t asUInt32() const override { return _value; }
    bool asBool() const override { return _value; }

private:
    bool equalsValue(const DataType& other) const override { return _value == other.asBool(); }

    const bool _value;
};

class DataTypeNull : public DataType {
public:
    std::string asString() const override { return ""; }
    uint32_t asUInt32() const override { return 0; }
    bool asBool() const override { return false; }
    bool isNull() const override { return true; }

private:
    bool equalsValue(const DataType&) const override { return true; }
};

inline DataTypePtr makeString(std::string value) { return std::make_shared<DataTypeString>(std::move(value)); }
inline DataTypePtr makeUInt32(uint32_t value) { return std::make_shared<DataTypeUInt32>(value); }
inline DataTypePtr makeBool(bool value) { return std::make_shared<DataTypeBool>(value); }
inline DataTypePtr makeNull() { return std::make_shared<DataTypeNull>(); }

}  // namespace vorlane::NativeLang
