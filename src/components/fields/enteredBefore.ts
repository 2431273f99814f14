// Finds input that visitors made in the server's markup before the viewer was loaded, so that it isn't lost.

/** The text or option that the visitor entered, or `undefined` if the field is unchanged. */
export function enteredBefore(fieldId: string): string | undefined {
  const field = document.getElementById(fieldId) as HTMLInputElement | HTMLSelectElement | null
  if (!field) return undefined
  const served =
    'defaultValue' in field ? field.defaultValue : [...field.options].find(option => option.defaultSelected)?.value
  return served === undefined || field.value === served ? undefined : field.value
}
