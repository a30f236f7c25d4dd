import type { QueryClient } from '@tanstack/react-query';
import { balanceQueries } from '@/data/assets/accounts';
import { countPositions, positionList } from '@/data/futures/account';
import { positionHistory } from '@/data/futures/records';
import { tryParseDecimal } from '@/lib/decimal';
import { withinTime } from '@/lib/withinTime';
import { currentSession, hasFuturesAccount } from '@/session';
import type { Analysis } from '../analyses';
import type { Obstacle } from './ChatView';

/** In USDT. */
const LEAST_ASSETS = 10;
/** What isn't known by then stops nothing. */
const PATIENCE_MS = 3000;
const FRESH_MS = 5000;

const inTime = <T>(answer: Promise<T>): Promise<T | null> =>
  withinTime(answer, PATIENCE_MS).catch(() => null);

async function hasAssets(client: QueryClient): Promise<boolean> {
  const totals = await inTime(
    client.fetchQuery({ ...balanceQueries.total, staleTime: FRESH_MS, retry: false }),
  );
  return !tryParseDecimal(totals?.totalbalanceUsdt ?? '')?.lt(LEAST_ASSETS);
}

/** Null: not known. */
export async function hasPositions(): Promise<boolean | null> {
  if (!hasFuturesAccount(currentSession())) return false;
  if (!positionList.get()) await inTime(positionList.reload());
  return positionList.get() ? countPositions() > 0 : null;
}

async function hasHistory(client: QueryClient): Promise<boolean> {
  const history = await inTime(client.fetchInfiniteQuery({ ...positionHistory({}), retry: false }));
  return !history?.pages.every(({ items, total = 0 }) => items.length === 0 && total === 0);
}

/** All that is looked at for what an answer leads on to. */
export const findMissingAccount = (analysis: Analysis): Obstacle | null =>
  analysis === 'ACCOUNT_HEALTH_SCAN' || hasFuturesAccount(currentSession())
    ? null
    : 'noFuturesAccount';

/** What the user has to do before an analysis has anything to look at. */
export async function findObstacle(
  client: QueryClient,
  analysis: Analysis,
): Promise<Obstacle | null> {
  if (!(await hasAssets(client))) return 'noAssets';
  const missing = findMissingAccount(analysis);
  if (missing) return missing;
  if (analysis === 'REBALANCING_ALGORITHM' && (await hasPositions()) === false)
    return 'noPositions';
  if (analysis === 'BAD_HABIT_ANALYSIS' && !(await hasHistory(client))) return 'noHistory';
  return null;
}
