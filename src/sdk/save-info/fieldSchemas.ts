/*
 * Building blocks for the strict schemas of records. Each `required_` schema takes one kind of
 * value, and its `optional_` twin wraps it with `orEmpty`.
 */
import { z } from 'zod'
import { _isNumber } from './conversions'

/** What the fields of records may hold. Records list theirs in a strict schema. */

export const emptyValue = z.union([z.literal(''), z.null()])

export const required_string = z.string()
/** Infinity is a number of the format. */
export const required_number = z.custom<number>(_isNumber, 'Expected a number')
export const required_boolean = z.boolean()
/**
 * Loose, so nested records pass with any keys; their contents aren't checked here.
 */
export const required_object = z.looseObject({})
export const required_objectArray = z.array(required_object)
export const required_numberArray = z.array(required_number)
export const required_stringArray = z.array(required_string)
export const required_booleanArray = z.array(required_boolean)

type Members = readonly string[] | Readonly<Record<string, string | number>>

export const required_enums = (members: Members) => {
  // `Object.values` takes a plain list as well as an enum object, so callers may pass either.
  const values: unknown[] = Object.values(members)
  return z.custom<string | number>((value) => values.includes(value), `Expected one of ${values.join(', ')}`)
}

/**
 * Lets through the value, an empty text, null, or no field at all. `optional_boolean` thus takes
 * true, '', null and undefined, but not the text 'True'.
 */
const orEmpty = <Schema extends z.ZodType>(schema: Schema) => z.union([schema, emptyValue]).optional()

export const optional_string = orEmpty(required_string)
export const optional_number = orEmpty(required_number)
export const optional_boolean = orEmpty(required_boolean)
export const optional_object = orEmpty(required_object)
export const optional_objectArray = orEmpty(required_objectArray)
export const optional_numberArray = orEmpty(required_numberArray)
export const optional_stringArray = orEmpty(required_stringArray)
export const optional_booleanArray = orEmpty(required_booleanArray)
export const optional_enums = (members: Members) => orEmpty(required_enums(members))
