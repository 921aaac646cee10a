/*
 * Validates the input for sets, auto-sync settings and the exchange rate, and derives the types
 * that the consoles use. `setInput` extends `setPageInput`, so both follow the same rules for code
 * and address.
 */
import { z } from 'zod'
import { AUTO_SYNC_INTERVALS, MAX_SETS_PER_RUN } from './auto-sync'

/**
 * The pattern is checked before the conversion, so it must allow lower case: "op01" passes and
 * becomes "OP01".
 */
export const setPageInput = z.object({
  setCode: z
    .string()
    .regex(/^[A-Za-z0-9-]{1,16}$/, 'A set code is 1 to 16 letters, digits or hyphens')
    .toUpperCase(),
  url: z.string().trim().pipe(z.url('Enter the whole address of the page, with https://')),
})

export const setInput = setPageInput.extend({
  setName: z.string().max(120, 'A set name has at most 120 characters').nullish(),
  isActive: z.boolean().optional(),
})

export const idInput = z.object({ id: z.uuid() })
export const setCodeInput = z.object({ setCode: z.string().min(1).max(16).toUpperCase() })
export const intervalSchema = z.enum(AUTO_SYNC_INTERVALS)
export const setsPerRunSchema = z
  .int('The number of sets must be a whole number')
  .min(1)
  .max(MAX_SETS_PER_RUN)

/**
 * Both fields are optional, so either can be sent alone.
 */
export const rateInput = z.object({
  jpyToPhp: z.number().positive().max(100, 'The rate must be at most 100').optional(),
  manualOverride: z.boolean().optional(),
})

export type SetPageInput = z.infer<typeof setPageInput>
export type SetInput = z.infer<typeof setInput>
