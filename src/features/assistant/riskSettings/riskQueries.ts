import { queryOptions } from '@tanstack/react-query';
import { readDecimal } from '@/lib/assistant';
import { SECOND } from '@/lib/dates';
import type { NullableDecimal } from '@/lib/futures';
import {
  flagOrFalse,
  integer,
  integerOrNull,
  lenientList,
  optionalRecord,
  orElse,
  type Reader,
  record,
  toNumericId,
} from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';
import { currentSession } from '@/session';

/** Preset for how much the assistant's plans may risk. All risks are fractions of the account. */
export interface RiskMode {
  readonly riskMode: number;
  readonly singleRisk: NullableDecimal;
  readonly singleRiskLow: NullableDecimal;
  readonly singleRiskHigh: NullableDecimal;
  /** 0 means no limit. Null if the mode doesn't define any. */
  readonly leverageLimit: number | null;
  readonly dailyLossThreshold: NullableDecimal;
  readonly default: boolean;
}

/** Settings that the user has saved. Fields that they have never set are null. */
export interface RiskPreference {
  readonly riskMode: number | null;
  readonly singleRisk: NullableDecimal;
  readonly leverageLimit: number | null;
  readonly dailyLossThreshold: NullableDecimal;
  readonly badHabitMode: number | null;
}

/** Also used if the exchange sends a mode without a number. */
const RECOMMENDED = 1;

const readModes: Reader<readonly RiskMode[]> = lenientList(
  record({
    riskMode: orElse(integer, RECOMMENDED),
    singleRisk: readDecimal,
    singleRiskLow: readDecimal,
    singleRiskHigh: readDecimal,
    leverageLimit: integerOrNull,
    dailyLossThreshold: readDecimal,
    default: flagOrFalse,
  }),
);

/** The exchange sends no data for users who have never saved any settings. */
const readPreference = optionalRecord<RiskPreference>({
  riskMode: integerOrNull,
  singleRisk: readDecimal,
  leverageLimit: integerOrNull,
  dailyLossThreshold: readDecimal,
  badHabitMode: integerOrNull,
});

const BASE = '/futures/api/user/riskPreference';

export const ownUid = () => toNumericId(currentSession().uid ?? '0');

export const fetchRiskPreference = (signal?: AbortSignal): Promise<RiskPreference> =>
  get(`${BASE}/get`, {
    query: { uid: ownUid() },
    read: readPreference,
    ...(signal && { signal }),
  }).then(dataOrThrow);

const RETRY_INTERVAL_MS = 5 * SECOND;

/**
 * Loaded again each time the sheet opens, because saving would overwrite changes from other
 * devices. Not reloaded while the sheet is open, so that the user's choices stay.
 */
const sharedOptions = {
  staleTime: 0,
  gcTime: 0,
  refetchOnWindowFocus: false,
  refetchOnReconnect: false,
  refetchInterval: ({ state }: { readonly state: { readonly status: string } }) =>
    state.status === 'error' && RETRY_INTERVAL_MS,
};

export const riskQueries = {
  modes: queryOptions({
    ...sharedOptions,
    queryKey: ['assistantRiskModes'],
    queryFn: ({ signal }) =>
      get(`${BASE}/configList`, { read: readModes, signal }).then(dataOrThrow),
  }),
  preference: queryOptions({
    ...sharedOptions,
    queryKey: ['assistantRiskPreference'],
    queryFn: ({ signal }) => fetchRiskPreference(signal),
  }),
};

export const SAVE_RISK_PREFERENCE_PATH = `${BASE}/save`;
