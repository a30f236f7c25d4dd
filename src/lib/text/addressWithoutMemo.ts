/**
 * The exchange stores an address that needs a memo as "address_memo". Only the ending is the
 * memo: the same signs further in front belong to the address.
 */
export const addressWithoutMemo = (address: string, memo: string): string =>
  memo !== '' && address.endsWith(`_${memo}`) ? address.slice(0, -memo.length - 1) : address;
