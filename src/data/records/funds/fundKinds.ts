/** Kinds of changes to the spot account: the exchange's name, and the key of the displayed text. */
const KINDS = {
  externalDeposit: ['DEPOSIT', 'assets_transactionExternalDeposit'],
  withdrawalRecord: ['WITHDRAW', 'assets_transactionWithdrawalRecord'],
  internalTransferIn: ['INNER_IN', 'assets_transactionInternalTransferIn'],
  internalTransferOut: ['INNER_OUT', 'assets_transactionInternalTransferOut'],
  invitationReward: ['INVITE_REWARD', 'assets_transactionInvitationReward'],
  bonusCoin: ['PRESENT', 'assets_transactionBonusCoin'],
  futureTransfer: ['CO_TRANSFER', 'assets_spotFutureTransferType'],
  leverageTransfer: ['LEVER_TRANSFER', 'assets_spotLeverageTransferType'],
  brokerRebate: ['BROKER_REBATE', 'assets_spotBrokerRebateType'],
  trade: ['TRADE', 'assets_spotTradeType'],
  fee: ['FEE', 'assets_dwFee'],
  feeCompensate: ['FEE_COMPENSATE', 'assets_transactionFeeCompensate'],
  card: ['CARD_TRANSACTION', 'assets_cardTitle'],
  earn: ['EX_TRANSFER', 'assets_earnTransfer'],
  redPacketCreate: ['RED_PACKET_CREATE', 'assets_transactionRedPacketCreate'],
  redPacketClaim: ['RED_PACKET_CLAIM', 'assets_transactionRedPacketClaim'],
  redPacketRefund: ['RED_PACKET_REFUND', 'assets_transactionRedPacketRefund'],
  activity: ['ACTIVITY', 'assets_transactionActivity'],
} as const;

type KnownKind = keyof typeof KINDS;
export type FundKind = KnownKind | 'unknown';
/** Options for filtering a list of records. */
export type FundKindFilter = KnownKind | 'all';

const KNOWN_KINDS = Object.keys(KINDS) as KnownKind[];

/** In the order in which the filter shows them. */
export const FUND_KIND_FILTERS: readonly FundKindFilter[] = ['all', ...KNOWN_KINDS];

export const fundKindOf = (recordType: string): FundKind =>
  KNOWN_KINDS.find((kind) => KINDS[kind][0] === recordType) ?? 'unknown';

/** Returns the value for requests, which is empty for `all`. */
export const recordTypeOf = (kind: FundKindFilter) => (kind === 'all' ? '' : KINDS[kind][0]);

/** Returns the text key of the kind's name. */
export const fundKindLabel = (kind: FundKindFilter) =>
  kind === 'all' ? 'assets_all' : KINDS[kind][1];
