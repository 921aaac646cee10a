const UUID = /^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/i

/** Checks row ids from URLs: for any other text, the backend returns an error instead of "no such row". */
export const isUuid = (value: string) => UUID.test(value)
