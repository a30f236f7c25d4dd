/** What a move is for. Histories and profit figures tell records apart by it. */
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

/** Of a futures account, after the codes of its records. */
export type FuturesMoveKind = 'capitalFee' | 'closeProfit' | 'closingFee' | 'openingFee';
