import type { QueryClient } from '@tanstack/react-query';
import { findSymbol } from '@/data/markets';
import { integer, integerOrNull, optional, orElse, record, text } from '@/lib/read';
import { futuresPrivateStream } from '@/net/streams';
import { readMarginMode } from './FuturesPosition';
import { type FuturesUserConfig, positionModeOf } from './FuturesUserConfig';
import { updateCachedConfigs, updateCachedPositionUnit } from './settingsQueries';

const readEvent = record({
  /** BTCUSDT, or E_BTCUSDT with the contract type as a prefix. */
  symbol: orElse(text, ''),
  event: integer,
  value: optional(integer),
  sellNowLevel: integerOrNull,
});

/** Converts the values of an event to the settings that it changes. */
type ToSettings = (value: number, sellLevel: number | null) => Partial<FuturesUserConfig>;

/** Events about the settings of a single contract, by their code in `event`. */
const CONTRACT_SETTING_EVENTS: Readonly<Record<number, ToSettings>> = {
  1: (value) => ({ marginModel: readMarginMode(value) }),
  // Binary messages contain 0 if short positions have the same leverage as long ones.
  2: (value, sellLevel) => ({ nowLevel: value, sellNowLevel: sellLevel || value }),
  6: (value) => ({ mergeSplitFlag: value === 2 ? 'separate' : 'merged' }),
};

/** Events about settings that apply to all contracts. */
const GENERAL_SETTING_EVENTS: Readonly<Record<number, ToSettings>> = {
  3: (value) => ({ positionModel: positionModeOf(value) }),
  4: (value) => ({ expireTime: value }),
};

const POSITION_UNIT_EVENT = 5;

/**
 * Returns the symbol without the prefix. Undefined if the event is about another type of contract
 * than the listed one: contracts of different types can have the same symbol.
 */
function listedSymbolOf(name: string): string | undefined {
  const [symbol = '', contractType] = name.toUpperCase().replaceAll('-', '').split('_').reverse();
  const listedType = (findSymbol('future', symbol)?.record.contractType || 'E').toUpperCase();
  return contractType === undefined || contractType === listedType ? symbol : undefined;
}

/** Applies a change of settings that was made on this or another device. */
export function applySettingEvent(client: QueryClient, tick: unknown) {
  const { symbol, event, value, sellNowLevel } = readEvent(tick);
  if (value === null) return;
  if (event === POSITION_UNIT_EVENT)
    updateCachedPositionUnit(client, value === 1 ? 'quote' : 'base');
  const listedSymbol = listedSymbolOf(symbol);
  const contractSettings = CONTRACT_SETTING_EVENTS[event]?.(value, sellNowLevel);
  if (contractSettings && listedSymbol) updateCachedConfigs(client, contractSettings, listedSymbol);
  const generalSettings = GENERAL_SETTING_EVENTS[event]?.(value, sellNowLevel);
  if (generalSettings) updateCachedConfigs(client, generalSettings);
}

/** Applies changes of settings from the stream. Returns the function that unsubscribes. */
export const followSettings = (client: QueryClient) =>
  futuresPrivateStream.subscribe('leverage', ({ tick }) => {
    if (tick) applySettingEvent(client, tick);
  });
