import type { QueryClient } from '@tanstack/react-query';
import { findSymbol } from '@/data/markets';
import { integer, integerOrNull, optional, orElse, record, text } from '@/lib/read';
import { futuresPrivateStream } from '@/net/streams';
import { readMarginMode } from './FuturesPosition';
import { type FuturesUserConfig, positionModeOf } from './FuturesUserConfig';
import { updateConfigs, updatePositionUnit } from './settingsQueries';

const readEvent = record({
  /** BTCUSDT, or E_BTCUSDT with the kind of contract before it. */
  symbol: orElse(text, ''),
  event: integer,
  value: optional(integer),
  sellNowLevel: integerOrNull,
});

type Change = (value: number, sellLevel: number | null) => Partial<FuturesUserConfig>;

const OF_ONE_CONTRACT: Readonly<Record<number, Change>> = {
  1: (value) => ({ marginModel: readMarginMode(value) }),
  // Binary frames say 0 where the short side has the same.
  2: (value, sellLevel) => ({ nowLevel: value, sellNowLevel: sellLevel || value }),
  6: (value) => ({ mergeSplitFlag: value === 2 ? 'separate' : 'merged' }),
};

const OF_ALL: Readonly<Record<number, Change>> = {
  3: (value) => ({ positionModel: positionModeOf(value) }),
  4: (value) => ({ expireTime: value }),
};

const POSITION_UNIT = 5;

/** Contracts of two kinds can have one name: undefined where another one is meant than is listed. */
function contractNamed(name: string): string | undefined {
  const [symbol = '', kind] = name.toUpperCase().replaceAll('-', '').split('_').reverse();
  const listedKind = (findSymbol('future', symbol)?.record.contractType || 'E').toUpperCase();
  return kind === undefined || kind === listedKind ? symbol : undefined;
}

/** Carries over what was changed on this or another device. */
export function applySettingEvent(client: QueryClient, tick: unknown) {
  const { symbol, event, value, sellNowLevel } = readEvent(tick);
  if (value === null) return;
  if (event === POSITION_UNIT) updatePositionUnit(client, value === 1 ? 'quote' : 'base');
  const contract = contractNamed(symbol);
  const ofOne = OF_ONE_CONTRACT[event]?.(value, sellNowLevel);
  if (ofOne && contract) updateConfigs(client, ofOne, contract);
  const ofAll = OF_ALL[event]?.(value, sellNowLevel);
  if (ofAll) updateConfigs(client, ofAll);
}

/** Answers how to stop. */
export const followSettings = (client: QueryClient) =>
  futuresPrivateStream.subscribe('leverage', ({ tick }) => {
    if (tick) applySettingEvent(client, tick);
  });
