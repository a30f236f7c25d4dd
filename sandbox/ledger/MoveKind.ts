/** Reason for a move. Histories and profit figures use it to tell records apart. */
export type MoveKind =
  | 'activity'
  | 'bonus grant'
  | 'card'
  | 'copy transfer'
  | 'deposit'
  | 'earn end of term'
  | 'earn interest'
  | 'earn last interest'
  | 'earn transfer'
  | 'fee'
  | 'fee refund'
  | 'gift'
  | 'invitation reward'
  | 'margin transfer'
  | 'payment in'
  | 'payment out'
  | 'profit share'
  | 'rebate'
  | 'red packet'
  | 'red packet claim'
  | 'red packet refund'
  | 'spot trade'
  | 'transfer'
  | 'withdrawal'
  | FuturesMoveKind;

/**
 * Moves in a futures account. `capitalFee` is a funding payment, `closeProfit` a realised profit or
 * loss.
 */
export type FuturesMoveKind = 'capitalFee' | 'closeProfit' | 'closingFee' | 'openingFee';
