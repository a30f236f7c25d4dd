import { queryOptions } from '@tanstack/react-query';
import { readFigure } from '@/lib/assistant';
import { SECOND } from '@/lib/dates';
import type { Figure } from '@/lib/futures';
import {
  flagOrFalse,
  integer,
  integerOrNull,
  lenientList,
  optionalRecord,
  orElse,
  type Reader,
  record,
  sentId,
} from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';
import { currentSession } from '@/session';

/** How much the assistant's plans may risk. Risks are parts of the account. */
export interface RiskMode {
  readonly riskMode: number;
  readonly singleRisk: Figure;
  readonly singleRiskLow: Figure;
  readonly singleRiskHigh: Figure;
  /** 0 for none. */
  readonly leverageLimit: number | null;
  readonly dailyLossThreshold: Figure;
  readonly default: boolean;
}

/** What the user has saved. What was never chosen is null. */
export interface RiskPreference {
  readonly riskMode: number | null;
  readonly singleRisk: Figure;
  readonly leverageLimit: number | null;
  readonly dailyLossThreshold: Figure;
  readonly badHabitMode: number | null;
}

/** Stands for a mode that has no name, too. */
const RECOMMENDED = 1;

const readModes: Reader<readonly RiskMode[]> = lenientList(
  record({
    riskMode: orElse(integer, RECOMMENDED),
    singleRisk: readFigure,
    singleRiskLow: readFigure,
    singleRiskHigh: readFigure,
    leverageLimit: integerOrNull,
    dailyLossThreshold: readFigure,
    default: flagOrFalse,
  }),
);

/** The exchange has nothing to tell of who has never saved any. */
const readPreference = optionalRecord<RiskPreference>({
  riskMode: integerOrNull,
  singleRisk: readFigure,
  leverageLimit: integerOrNull,
  dailyLossThreshold: readFigure,
  badHabitMode: integerOrNull,
});

const BASE = '/futures/api/user/riskPreference';

export const ownUid = () => sentId(currentSession().uid ?? '0');

export const fetchRiskPreference = (signal?: AbortSignal): Promise<RiskPreference> =>
  get(`${BASE}/get`, {
    query: { uid: ownUid() },
    read: readPreference,
    ...(signal && { signal }),
  }).then(dataOrThrow);

const ASK_AGAIN_MS = 5 * SECOND;

/**
 * Asked for anew each time: what has been changed elsewhere must not be written over. While the sheet is
 * open, what the user has chosen stays.
 */
const shared = {
  staleTime: 0,
  gcTime: 0,
  refetchOnWindowFocus: false,
  refetchOnReconnect: false,
  refetchInterval: ({ state }: { readonly state: { readonly status: string } }) =>
    state.status === 'error' && ASK_AGAIN_MS,
};

export const riskQueries = {
  modes: queryOptions({
    ...shared,
    queryKey: ['assistantRiskModes'],
    queryFn: ({ signal }) =>
      get(`${BASE}/configList`, { read: readModes, signal }).then(dataOrThrow),
  }),
  preference: queryOptions({
    ...shared,
    queryKey: ['assistantRiskPreference'],
    queryFn: ({ signal }) => fetchRiskPreference(signal),
  }),
};

export const SAVE_PATH = `${BASE}/save`;
