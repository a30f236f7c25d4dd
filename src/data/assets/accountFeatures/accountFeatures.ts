import { type QueryClient, queryOptions, useQuery } from '@tanstack/react-query';
import { type AccountFeatures, earnHoldingsQuery } from '@/data/assets/accounts';
import { knownSymbols } from '@/data/markets';
import { HOUR } from '@/lib/dates';
import { flag, integer, optional, type Reader, record } from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';
import { useHasFuturesAccount, useIsSignedIn } from '@/session';

const FEATURES = 'accountFeatures';

/** A check that fails is asked again, and leaves what was known before. */
const check = (name: string, ask: (signal: AbortSignal) => Promise<boolean>) =>
  queryOptions({
    queryKey: [FEATURES, name],
    staleTime: HOUR,
    queryFn: ({ signal }) => ask(signal),
  });

/** An answer that says nothing says no. */
const isSo = (path: string, signal?: AbortSignal): Promise<boolean> =>
  get(path, { read: flag, ...(signal && { signal }) }).then((answer) => dataOrThrow(answer, false));

const readOpenContract: Reader<boolean> = (value) =>
  record({ openContract: optional(integer, 1) })(value).openContract === 1;

const checks = {
  futures: check('futures', (signal) => {
    // The answer is the same for every contract, but one has to be named.
    const [contract] = knownSymbols('future').values();
    const contractId = contract?.record.id ?? 1;
    const body = { contractId };
    return post('/futures/api/user/get_user_config', {
      body,
      read: readOpenContract,
      signal,
    }).then((answer) => dataOrThrow(answer, false));
  }),
  earn: check('earn', (signal) => isSo('/api/earn/consent/channel/enabled', signal)),
};

/** Whether the user has agreed to the risks of earn products. */
const earnConsentQuery = check('earnConsent', (signal) => askForEarnConsent(signal));

export const askForEarnConsent = (signal?: AbortSignal) => isSo('/api/earn/consent/check', signal);

/**
 * Whether nothing has to be agreed to any more: from what is known, or else from the exchange; fails when it can't be
 * had. Who isn't offered earn products isn't asked, and hears so from the exchange.
 */
export const fetchEarnConsent = async (client: QueryClient): Promise<boolean> =>
  client.getQueryData(checks.earn.queryKey) === false || client.fetchQuery(earnConsentQuery);

/** Which accounts the user has. */
export function useAccountFeatures(): AccountFeatures {
  const enabled = useIsSignedIn();
  const wasOpened = useHasFuturesAccount();
  const futures = useQuery({ ...checks.futures, enabled });
  const earn = useQuery({ ...checks.earn, enabled });
  const earnAccount = useQuery({ ...earnHoldingsQuery, staleTime: HOUR, enabled });
  // Where nobody can say whether earn is offered, its pages are open all the same.
  const mayEarn = earn.data ?? earn.isError;
  const consent = useQuery({ ...earnConsentQuery, enabled: enabled && mayEarn });
  return {
    // Whoever has just opened the account needn't wait for the next check.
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

/** For after the user has agreed: that has opened an earn account too. */
export function markEarnAgreed(client: QueryClient) {
  client.setQueryData(earnConsentQuery.queryKey, true);
  void client.invalidateQueries({ queryKey: earnHoldingsQuery.queryKey });
}
