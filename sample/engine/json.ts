/** Pictures and documents are stored by their path and leave as absolute links. */
export const toJson = (value: unknown, origin: string) =>
  JSON.stringify(value, (_key, item) => (typeof item === 'string' && /^\/(images|files)\//.test(item) ? origin + item : item))
