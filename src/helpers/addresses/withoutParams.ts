/** An address without the parameters of these names. All else in it stays as it is. */
export const withoutParams = (address: string, names: readonly string[]): string =>
  address.replace(
    new RegExp(`([?&])(?:(?:${names.join('|')})=[^&#]*(&|(?=#|$)))+`, 'g'),
    (_, sign: string, next: string) => (next ? sign : ''),
  )
