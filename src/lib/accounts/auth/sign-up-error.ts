/** Turns the backend's error for a refused sign-up into a message for the user. */
export function describeSignUpError({ message }: Error): string {
  const text = message.toLowerCase()
  if (/already registered|user already|already exists/.test(text)) {
    return 'Account already exists. Please sign in.'
  }
  if (text.includes('username') && text.includes('unique')) {
    return 'Username already taken. Try a different display name.'
  }
  if (text.includes('database error')) {
    return "We couldn't create your account right now. Please try again in a moment."
  }
  return message
}
