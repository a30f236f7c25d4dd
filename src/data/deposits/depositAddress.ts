import { queryOptions } from '@tanstack/react-query';
import { type CoinNetwork, memoRuleOf } from '@/data/networks';
import { optional, ReadError, type Reader, record, text, textForm } from '@/lib/read';
import { addressWithoutMemo } from '@/lib/text/addressWithoutMemo';
import { dataOrThrow, post, responseIsSuccess } from '@/net/http';

/** Where a deposit has to go. */
export interface DepositAddress {
  readonly address: string;
  /** Goes along with the address; empty where none is needed. */
  readonly memo: string;
}

const readFields = record({ addressStr: textForm, memo: optional(textForm, '') });

/** An address without the memo that its network needs is worse than none. */
const readAddressOn =
  (network: CoinNetwork): Reader<DepositAddress> =>
  (value) => {
    const fields = readFields(value);
    const memo = fields.memo.trim();
    const address = addressWithoutMemo(fields.addressStr.trim(), memo);
    if (address === '') throw new ReadError('an address', value);
    if (memo === '' && memoRuleOf(network) === 'needed') throw new ReadError('a memo', value);
    return { address, memo };
  };

/** Belongs to one user, coin and network: another choice is another query, and begins empty. */
export const depositAddressQuery = (coin: string, network: CoinNetwork) =>
  queryOptions({
    queryKey: ['depositAddress', coin, network.name],
    staleTime: 0,
    gcTime: 0,
    queryFn: async ({ signal }) =>
      dataOrThrow(
        await post('/spot/api/finance/get_charge_addressV2', {
          body: { symbol: network.name },
          read: readAddressOn(network),
          signal,
        }),
      ),
  });

/** For other apps: the exchange's own words, else the address with its memo. */
export async function depositShareText(
  { name }: Pick<CoinNetwork, 'name'>,
  { address, memo }: DepositAddress,
): Promise<string> {
  const answer = await post('/spot/api/addr/share_charge_address_v2', {
    body: { symbol: name },
    read: text,
  });
  // What comes with a refusal isn't meant for others.
  const shared = (responseIsSuccess(answer) && answer.data?.trim()) || address;
  // A link leads to both; an address alone isn't enough.
  const others = shared.replace(address, '');
  const lacksMemo = memo !== '' && others !== shared && !others.includes(memo);
  return lacksMemo ? `${shared}\nMemo: ${memo}` : shared;
}
