// Visitors may fill in the server's markup before the viewer is there to adopt it.

/** What they wrote or chose, if they did. */
export function enteredBefore(fieldId: string): string | undefined {
  const field = document.getElementById(fieldId) as HTMLInputElement | HTMLSelectElement | null
  if (!field) return undefined
  const served = 'defaultValue' in field ? field.defaultValue : [...field.options].find(option => option.defaultSelected)?.value
  return served === undefined || field.value === served ? undefined : field.value
}
