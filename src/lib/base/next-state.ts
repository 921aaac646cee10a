type Change = { isError: boolean; variables: { isOn: boolean } | undefined }

/**
 * What a press on a switch asks for. After a failure that is the same once more: the last change may have been stored
 * without its answer, and the switch has then turned by itself.
 */
export const nextState = (isOn: boolean, last: Change) =>
  last.isError && last.variables ? last.variables.isOn : !isOn
