/** Returns the named environment variables. If some are missing, logs and throws all their names at once. */
export function readEnvironment<Name extends string>(...names: Name[]): Record<Name, string> {
  const missing = names.filter((name) => !process.env[name])
  if (missing.length > 0) {
    const message = `Missing Supabase environment variable(s): ${missing.join(', ')}. Connect Supabase in Brenvik Cloud.`
    console.error(`[Supabase] ${message}`)
    throw new Error(message)
  }
  return Object.fromEntries(names.map((name) => [name, process.env[name]])) as Record<Name, string>
}
