import type { QueryClient } from '@tanstack/react-query';
import { balanceQueries } from '@/data/assets/accounts';
import { countPositions, positionList } from '@/data/futures/account';
import { positionHistoryQuery } from '@/data/futures/records';
import { tryParseDecimal } from '@/lib/decimal';
import { withTimeout } from '@/lib/withTimeout';
import { currentSession, hasFuturesAccount } from '@/session';
import type { Analysis } from '../analyses';
import type { AnalysisProblem } from './ChatState';

const MIN_ASSETS_USDT = 10;
/** If a check takes longer, the analysis starts anyway. */
const TIMEOUT_MS = 3000;
const ASSETS_STALE_MS = 5000;

/** Resolves to null if the request fails or takes too long. */
const inTime = <T>(request: Promise<T>): Promise<T | null> =>
  withTimeout(request, TIMEOUT_MS).catch(() => null);

async function hasAssets(client: QueryClient): Promise<boolean> {
  const totals = await inTime(
    client.fetchQuery({ ...balanceQueries.total, staleTime: ASSETS_STALE_MS, retry: false }),
  );
  return !tryParseDecimal(totals?.totalbalanceUsdt ?? '')?.lt(MIN_ASSETS_USDT);
}

/** Returns null if the positions can't be loaded. */
export async function hasPositions(): Promise<boolean | null> {
  if (!hasFuturesAccount(currentSession())) return false;
  if (!positionList.get()) await inTime(positionList.reload());
  return positionList.get() ? countPositions() > 0 : null;
}

async function hasHistory(client: QueryClient): Promise<boolean> {
  const history = await inTime(
    client.fetchInfiniteQuery({ ...positionHistoryQuery({}), retry: false }),
  );
  return !history?.pages.every(({ items, total = 0 }) => items.length === 0 && total === 0);
}

/**
 * Returns `noFuturesAccount` if the analysis needs a futures account and the user has none. This is
 * the only check for an analysis that the user starts from an answer.
 */
export const findAccountProblem = (analysis: Analysis): AnalysisProblem | null =>
  analysis === 'ACCOUNT_HEALTH_SCAN' || hasFuturesAccount(currentSession())
    ? null
    : 'noFuturesAccount';

/** Returns what the user must do before the analysis can start, or null. */
export async function findAnalysisProblem(
  client: QueryClient,
  analysis: Analysis,
): Promise<AnalysisProblem | null> {
  if (!(await hasAssets(client))) return 'noAssets';
  const accountProblem = findAccountProblem(analysis);
  if (accountProblem) return accountProblem;
  if (analysis === 'REBALANCING_ALGORITHM' && (await hasPositions()) === false)
    return 'noPositions';
  if (analysis === 'BAD_HABIT_ANALYSIS' && !(await hasHistory(client))) return 'noHistory';
  return null;
}
