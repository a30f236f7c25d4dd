import { type QueryClient, queryOptions, useQuery } from '@tanstack/react-query';
import { currentFuturesSymbol, useHasFuturesAccount } from '@/data/futures/account';
import { findSymbol } from '@/data/markets';
import { flag, integer, optional, type Reader, record } from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';
import { useIsSignedIn } from '@/session';

const HOUR = 60 * 60_000;
const FEATURES = 'accountFeatures';

/** A check that fails is asked again, and leaves what was known before. */
const check = (name: string, ask: (signal: AbortSignal) => Promise<boolean>) =>
  queryOptions({
    queryKey: [FEATURES, name],
    staleTime: HOUR,
    queryFn: ({ signal }) => ask(signal),
  });

const answer = (path: string, read: Reader<boolean>) => (signal: AbortSignal) =>
  get(path, { read, signal }).then(dataOrThrow<boolean>);

const readOpened: Reader<boolean> = (value) => record({ opened: flag })(value).opened;
const readOpenContract: Reader<boolean> = (value) =>
  record({ openContract: optional(integer, 1) })(value).openContract === 1;

const checks = {
  futures: check('futures', (signal) => {
    // The answer is the same for every contract, but one has to be named.
    const contractId = findSymbol('future', currentFuturesSymbol())?.record.id ?? 1;
    const body = { contractId };
    return post('/futures/api/user/get_user_config', {
      body,
      read: readOpenContract,
      signal,
    }).then(dataOrThrow);
  }),
  earn: check('earn', answer('/api/earn/consent/channel/enabled', flag)),
  earnAccount: check('earnAccount', answer('/api/earn/product/transfer-assets', readOpened)),
};

/** Whether the user has a futures account: unlike in `AccountFeatures` unknown isn't "no". */
export const futuresAccountQuery = checks.futures;

/** Whether the user has agreed to the risks of earn products. */
const earnConsentQuery = check('earnConsent', answer('/api/earn/consent/check', flag));

export interface AccountFeatures {
  /** False until the exchange has answered for the first time. */
  readonly isKnown: boolean;
  /** The user has a futures account, and with it one for copy trading. */
  readonly futures: boolean;
  /** Earn products are offered to the user. */
  readonly earn: boolean;
  /** The user has something to put into them. */
  readonly earnAccount: boolean;
  /** The risks of earn products have yet to be agreed to. */
  readonly needsEarnConsent: boolean;
}

/** Which accounts the user has. */
export function useAccountFeatures(): AccountFeatures {
  const enabled = useIsSignedIn();
  const wasOpened = useHasFuturesAccount();
  const futures = useQuery({ ...checks.futures, enabled });
  const earn = useQuery({ ...checks.earn, enabled });
  const earnAccount = useQuery({ ...checks.earnAccount, enabled });
  const hasEarn = earn.data ?? false;
  const consent = useQuery({ ...earnConsentQuery, enabled: enabled && hasEarn });
  return {
    isKnown: !futures.isPending && !earn.isPending && !earnAccount.isPending,
    // Whoever has just opened the account needn't wait for the next check.
    futures: wasOpened || (futures.data ?? false),
    earn: hasEarn,
    earnAccount: earnAccount.data ?? false,
    needsEarnConsent: consent.data === false,
  };
}

export const reloadAccountFeatures = (client: QueryClient) =>
  client.invalidateQueries({ queryKey: [FEATURES] }, { cancelRefetch: false });
