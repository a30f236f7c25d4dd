import { queryOptions } from '@tanstack/react-query';
import { type CoinNetwork, memoRuleOf } from '@/data/networks';
import { optional, ReadError, type Reader, record, scalarText, text } from '@/lib/read';
import { addressWithoutMemo } from '@/lib/text/addressWithoutMemo';
import { dataOrThrow, post, responseIsSuccess } from '@/net/http';

export interface DepositAddress {
  readonly address: string;
  /** Must be sent along with the deposit; empty if none is needed. */
  readonly memo: string;
}

const readFields = record({ addressStr: scalarText, memo: optional(scalarText, '') });

/** Fails if the network needs a memo and none was sent: deposits without it would be lost. */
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

/**
 * Not cached, and separate for each coin and network, so that the page never shows the address of a
 * previous choice.
 */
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

/**
 * Returns the text for sharing the address with other apps: the exchange's own text or, if there is
 * none, the address with its memo.
 */
export async function depositShareText(
  { name }: Pick<CoinNetwork, 'name'>,
  { address, memo }: DepositAddress,
): Promise<string> {
  const response = await post('/spot/api/addr/share_charge_address_v2', {
    body: { symbol: name },
    read: text,
  });
  // The data of a refusal isn't meant for sharing.
  const shared = (responseIsSuccess(response) && response.data?.trim()) || address;
  // A link leads to both the address and the memo. A text with the address itself must also contain
  // the memo.
  const textWithoutAddress = shared.replace(address, '');
  const lacksMemo =
    memo !== '' && textWithoutAddress !== shared && !textWithoutAddress.includes(memo);
  return lacksMemo ? `${shared}\nMemo: ${memo}` : shared;
}
