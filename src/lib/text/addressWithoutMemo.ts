/**
 * Removes the memo from a stored address. If an address needs a memo, the exchange stores both as
 * "address_memo". Only the end is removed, as the address itself can contain the same characters.
 */
export const addressWithoutMemo = (address: string, memo: string): string =>
  memo !== '' && address.endsWith(`_${memo}`) ? address.slice(0, -memo.length - 1) : address;
