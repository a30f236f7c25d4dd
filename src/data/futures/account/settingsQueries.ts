import { type QueryClient, queryOptions, skipToken, useQuery } from '@tanstack/react-query';
import type { MarketSymbol } from '@/data/markets';
import { Decimal } from '@/lib/decimal';
import type { Tier } from '@/lib/futures';
import {
  anything,
  decimalText,
  integer,
  lenientList,
  optionalRecord,
  orElse,
  type Reader,
  record,
  unlessEmpty,
  wholeNumber,
} from '@/lib/read';
import { askedOften, dataOrThrow, post, soonForgotten } from '@/net/http';
import { useIsSignedIn } from '@/session';
import { configReader, type FuturesUserConfig } from './FuturesUserConfig';

export type Contract = MarketSymbol<'future'>;

/** In which coin positions tell how large they are. */
export type PositionUnit = 'base' | 'quote';

/** Shares of what is traded. */
export interface FeeRates {
  readonly openTakerFee: string;
  readonly openMakerFee: string;
  readonly closeTakerFee: string;
  readonly closeMakerFee: string;
}

interface LadderTier {
  /** Null where it has no end. */
  readonly maxPositionValue: string | null;
  readonly minMarginRate: string;
}

/** The larger a position, the more margin must stay in it. */
export interface ContractLadder {
  readonly ladderList: readonly LadderTier[];
  /** Which leverage can be chosen at all. */
  readonly leverList: { readonly minLever: number; readonly maxLever: number } | null;
}

/** The exchange names those that differ from the usual ones. */
const readFeeRates = optionalRecord<FeeRates>({
  openTakerFee: unlessEmpty(decimalText, '0.0005'),
  openMakerFee: unlessEmpty(decimalText, '0.0002'),
  closeTakerFee: unlessEmpty(decimalText, '0.0005'),
  closeMakerFee: unlessEmpty(decimalText, '0.0002'),
});

/** What everybody pays whom the exchange tells nothing else. */
export const USUAL_FEE_RATES = readFeeRates({});

const readTiers = lenientList(
  record<LadderTier>({
    maxPositionValue: unlessEmpty(decimalText, null),
    minMarginRate: decimalText,
  }),
);

const readLadderFields = optionalRecord({
  ladderList: anything,
  leverList: orElse(record({ minLever: integer, maxLever: integer }), null),
});

/** Some answers hold the list in a record of its own. */
const readLadder: Reader<ContractLadder> = (value) => {
  const { ladderList, leverList } = readLadderFields(value);
  if (Array.isArray(ladderList)) return { ladderList: readTiers(ladderList), leverList };
  const inner = readLadderFields(ladderList);
  return { ladderList: readTiers(inner.ladderList), leverList: leverList ?? inner.leverList };
};

const readUnitFields = optionalRecord({ positionDisplayMode: wholeNumber });
const readUnit: Reader<PositionUnit> = (value) =>
  readUnitFields(value).positionDisplayMode === 1 ? 'quote' : 'base';

const CONFIG = 'futuresConfig';
const POSITION_UNIT = ['futuresPositionUnit'];
const SELDOM_CHANGES_MS = 10 * 60_000;

/** As the formulas take them. */
export const tiersOf = ({ ladderList }: ContractLadder): Tier[] =>
  ladderList.map(({ maxPositionValue, minMarginRate }) => ({
    maxValue: maxPositionValue === null ? null : new Decimal(maxPositionValue),
    keepRate: new Decimal(minMarginRate),
  }));

const ask = <T>(path: string, body: object, read: Reader<T>, signal?: AbortSignal) =>
  post(path, { body, read, ...(signal && { signal }) }).then(dataOrThrow<T>);

export const fetchFuturesConfig = (contract: Contract, signal?: AbortSignal) => {
  const body = { contractId: contract.record.id };
  return ask('/futures/api/user/get_user_config', body, configReader(contract), signal);
};

export const fetchPositionUnit = (signal?: AbortSignal) =>
  ask('/futures/api/user/get_position_display_mode', {}, readUnit, signal);

/** Without a contract nothing is asked. */
export const futuresQueries = {
  /** How the user trades a contract. What is known is shown, but always asked for anew. */
  config: (contract: Contract | undefined) =>
    queryOptions({
      ...askedOften,
      ...soonForgotten,
      queryKey: [CONFIG, contract?.symbol],
      staleTime: 0,
      queryFn: contract ? ({ signal }) => fetchFuturesConfig(contract, signal) : skipToken,
    }),
  ladder: (contract: Contract | undefined) =>
    queryOptions({
      queryKey: ['futuresLadder', contract?.symbol],
      staleTime: SELDOM_CHANGES_MS,
      queryFn: contract
        ? ({ signal }) => {
            const body = { contractId: contract.record.id };
            return ask('/futures/api/common/get_ladder_info', body, readLadder, signal);
          }
        : skipToken,
    }),
  feeRates: queryOptions({
    queryKey: ['futuresFeeRates'],
    staleTime: SELDOM_CHANGES_MS,
    queryFn: ({ signal }) => ask('/futures/api/user/get_fee_rate', {}, readFeeRates, signal),
  }),
  positionUnit: queryOptions({
    queryKey: POSITION_UNIT,
    staleTime: SELDOM_CHANGES_MS,
    queryFn: ({ signal }) => fetchPositionUnit(signal),
  }),
} as const;

/** `data` is undefined until the exchange has told: no order may go out before. */
export const useFuturesConfig = (contract: Contract | undefined) =>
  useQuery({ ...futuresQueries.config(contract), enabled: useIsSignedIn() });

export const useContractLadder = (contract: Contract | undefined): ContractLadder | undefined =>
  useQuery(futuresQueries.ladder(contract)).data;

export const useFeeRates = (): FeeRates | undefined =>
  useQuery({ ...futuresQueries.feeRates, enabled: useIsSignedIn() }).data;

/** In which coin positions tell how large they are. */
export const usePositionUnit = (): PositionUnit =>
  useQuery({ ...futuresQueries.positionUnit, enabled: useIsSignedIn() }).data ?? 'base';

/** Without a symbol the change is one of all contracts. It holds until the settings are asked for again. */
export function updateConfigs(
  client: QueryClient,
  change: Partial<FuturesUserConfig>,
  symbol?: string,
) {
  const changed = { queryKey: symbol === undefined ? [CONFIG] : [CONFIG, symbol] };
  client.setQueriesData<FuturesUserConfig>(changed, (config) => config && { ...config, ...change });
  // An answer that is on its way may still tell of before. Without one nothing is asked: the exchange can be behind.
  if (client.isFetching(changed) > 0) void reloadConfigs(client, { late: true });
}

export function updatePositionUnit(client: QueryClient, unit: PositionUnit) {
  // An answer that is on its way may still tell of before.
  void client.cancelQueries({ queryKey: POSITION_UNIT });
  client.setQueryData(POSITION_UNIT, unit);
}

/**
 * An answer that is on its way is waited for, unless it may be `late` already. What has never come is asked for
 * by itself, and unseen: here each try would count as a first one.
 */
export async function reloadConfigs(client: QueryClient, { late = false } = {}) {
  const reload = () =>
    client.invalidateQueries(
      { queryKey: [CONFIG], predicate: ({ state }) => state.data !== undefined || !state.error },
      { cancelRefetch: late },
    );
  const awaited = client.getQueryCache().findAll({ queryKey: [CONFIG], fetchStatus: 'fetching' });
  // A first answer makes way for no other one.
  const isFirst = awaited.some(({ state }) => state.data === undefined);
  await reload();
  if (late && isFirst) await reload();
}
