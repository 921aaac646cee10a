const UUID = /^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/i

/** Row ids arrive in addresses: the backend answers anything else with an error instead of "no such row". */
export const isUuid = (value: string) => UUID.test(value)
