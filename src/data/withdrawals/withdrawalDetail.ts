import { queryOptions } from '@tanstack/react-query';
import { decimalOrNull, integerOrNull, record, textOrNull } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';

/** To an external address, or to another user. */
type WithdrawalKind = 'chain' | 'internal';

export interface WithdrawalId {
  readonly kind: WithdrawalKind;
  readonly id: string;
}

export const withdrawalPaths = {
  chain: {
    idField: 'withdrawId',
    detail: '/spot/api/finance/withdraw_detail',
    cancel: '/spot/api/finance/cancel_withdraw',
  },
  internal: {
    idField: 'innerTransferId',
    detail: '/spot/api/inner_transfer/detail',
    cancel: '/spot/api/inner_transfer/cancel_withdraw',
  },
} as const;

const readDetail = record({
  coinSymbol: textOrNull,
  /** Amount that the recipient receives. */
  amount: decimalOrNull,
  fee: decimalOrNull,
  address: textOrNull,
  memo: textOrNull,
  displayChainName: textOrNull,
  txid: textOrNull,
  toAccount: textOrNull,
  toUid: textOrNull,
  remark: textOrNull,
  createdAtTime: integerOrNull,
  /** Null if unknown. That doesn't mean that the withdrawal is completed. */
  status: integerOrNull,
});

/**
 * Withdrawal as shown by `ResultScreen`. Fields that the exchange leaves out are null. Pages with
 * records show a `Payment` instead.
 */
export type WithdrawalDetail = ReturnType<typeof readDetail>;

export async function fetchWithdrawal({ kind, id }: WithdrawalId, signal?: AbortSignal) {
  const { detail, idField } = withdrawalPaths[kind];
  return dataOrThrow(await post(detail, { body: { [idField]: id }, read: readDetail, signal }));
}

export const withdrawalQuery = (withdrawal: WithdrawalId) =>
  queryOptions({
    queryKey: ['withdrawal', withdrawal],
    staleTime: 0,
    queryFn: ({ signal }) => fetchWithdrawal(withdrawal, signal),
  });
