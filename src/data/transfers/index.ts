export { earnHoldingsQuery } from './earnHoldings';
export { futuresTransferable } from './futuresTransferable';
export { type Transfer, type TransferAccount, transfer } from './transfer';
