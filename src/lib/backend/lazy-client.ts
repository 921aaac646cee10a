/** Returns a proxy that creates its object on first access, so that importing it can never fail. */
export function createOnFirstUse<T extends object>(create: () => T): T {
  let instance: T | undefined
  return new Proxy({} as T, {
    get(_target, name) {
      instance ??= create()
      const value = Reflect.get(instance, name, instance)
      return typeof value === 'function' ? value.bind(instance) : value
    },
  })
}
