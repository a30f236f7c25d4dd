import { type QueryClient, queryOptions, useQuery } from '@tanstack/react-query';
import { type AccountFeatures, earnHoldingsQuery } from '@/data/assets/accounts';
import { loadedSymbols } from '@/data/markets';
import { HOUR } from '@/lib/dates';
import { flag, integer, optional, type Reader, record } from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';
import { useHasFuturesAccount, useIsSignedIn } from '@/session';

const FEATURES = 'accountFeatures';

/** Query for a yes-or-no check. If it fails, it is repeated, and the last known result stays. */
const checkQuery = (name: string, fetchResult: (signal: AbortSignal) => Promise<boolean>) =>
  queryOptions({
    queryKey: [FEATURES, name],
    staleTime: HOUR,
    queryFn: ({ signal }) => fetchResult(signal),
  });

/** A successful response without data means no. */
const fetchFlag = (path: string, signal?: AbortSignal): Promise<boolean> =>
  get(path, { read: flag, ...(signal && { signal }) }).then((response) =>
    dataOrThrow(response, false),
  );

const readOpenContract: Reader<boolean> = (value) =>
  record({ openContract: optional(integer, 1) })(value).openContract === 1;

const checks = {
  futures: checkQuery('futures', (signal) => {
    // The response is the same for every contract, but the request has to name one.
    const [contract] = loadedSymbols('future').values();
    const contractId = contract?.record.id ?? 1;
    const body = { contractId };
    return post('/futures/api/user/get_user_config', {
      body,
      read: readOpenContract,
      signal,
    }).then((response) => dataOrThrow(response, false));
  }),
  earn: checkQuery('earn', (signal) => fetchFlag('/api/earn/consent/channel/enabled', signal)),
};

/** Whether the user has agreed to the risks of earn products. */
const earnConsentQuery = checkQuery('earnConsent', (signal) => checkEarnConsent(signal));

export const checkEarnConsent = (signal?: AbortSignal) =>
  fetchFlag('/api/earn/consent/check', signal);

/**
 * Returns true if the user has agreed to the risks of earn products, or if earn products aren't
 * offered to them: the exchange refuses their subscriptions anyway. Sends a request only if this
 * isn't known yet, and throws if the request fails.
 */
export const fetchEarnConsent = async (client: QueryClient): Promise<boolean> =>
  client.getQueryData(checks.earn.queryKey) === false || client.fetchQuery(earnConsentQuery);

/** Returns which accounts the user has, and whether earn products are available to them. */
export function useAccountFeatures(): AccountFeatures {
  const enabled = useIsSignedIn();
  const wasOpened = useHasFuturesAccount();
  const futures = useQuery({ ...checks.futures, enabled });
  const earn = useQuery({ ...checks.earn, enabled });
  const earnAccount = useQuery({ ...earnHoldingsQuery, staleTime: HOUR, enabled });
  // If the check fails, the earn pages stay open, so the user's consent is still needed.
  const canEarn = earn.data ?? earn.isError;
  const consent = useQuery({ ...earnConsentQuery, enabled: enabled && canEarn });
  return {
    // An account that the user has just opened counts immediately, not only after the next check.
    futures: wasOpened || futures.data,
    earn: earn.data,
    earnAccount: earnAccount.data?.opened,
    needsEarnConsent: earn.data !== false && consent.data === false,
  };
}

export function reloadAccountFeatures(client: QueryClient) {
  for (const { queryKey } of [{ queryKey: [FEATURES] }, earnHoldingsQuery]) {
    void client.invalidateQueries({ queryKey }, { cancelRefetch: false });
  }
}

/** Call this after the user has agreed to the risks, which also opens an earn account. */
export function markEarnAgreed(client: QueryClient) {
  client.setQueryData(earnConsentQuery.queryKey, true);
  void client.invalidateQueries({ queryKey: earnHoldingsQuery.queryKey });
}
