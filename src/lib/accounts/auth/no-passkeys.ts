// The build puts this in place of the auth client's passkeys and crypto wallets, with which nobody signs in here. Every
// visitor would load them. The names are those that the auth client imports: the build fails when one is missing.

function refuse(): never {
  throw new Error('This build has no passkeys and no wallets.')
}

export class WebAuthnApi {}
export const browserSupportsWebAuthn = () => false
export const webAuthnAbortService = {}

export {
  refuse as createCredential,
  refuse as createSiweMessage,
  refuse as deserializeCredentialCreationOptions,
  refuse as deserializeCredentialRequestOptions,
  refuse as fromHex,
  refuse as getAddress,
  refuse as getCredential,
  refuse as serializeCredentialCreationResponse,
  refuse as serializeCredentialRequestResponse,
  refuse as toHex,
}
