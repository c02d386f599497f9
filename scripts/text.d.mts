/**
 * Gives TypeScript code the types of text.mjs's exported functions.
 */
export function deriveKey(text: string): string
export function keyFor(text: string, croatian: Record<string, string>): string
