import {
  dictionary,
  flag,
  integer,
  list,
  optional,
  orElse,
  ReadError,
  type Reader,
  record,
  text,
} from '@/lib/read';
import type { Colour } from '@/ui-kit/chart/config/colour';
import type { IndicatorSettingsById } from '@/ui-kit/chart/indicators/indicatorSettings';

/** The user's settings for the chart of a symbol, without their drawings. */
export interface ChartLayout {
  /** Number of the chart type, see `createChartType`. */
  readonly type: number;
  /** IDs of the indicators: `main` over the candles, `sub` below them, in a pane each. */
  readonly main: readonly string[];
  readonly sub: readonly string[];
  readonly studies: IndicatorSettingsById;
  readonly showsGrid: boolean;
  readonly showsScale: boolean;
}

const CANDLES = 1;

export const DEFAULT_CHART_LAYOUT: ChartLayout = {
  type: CANDLES,
  main: [],
  sub: ['volMa'],
  studies: {},
  showsGrid: true,
  showsScale: true,
};

/**
 * Limit for the parameters of indicators. With a period of thousands of candles, an indicator would
 * have no values and still take long to compute.
 */
export const MAX_INDICATOR_PARAMETER = 500;

const readParameter: Reader<number> = (value) => {
  if (typeof value === 'number' && value > 0 && value <= MAX_INDICATOR_PARAMETER) return value;
  throw new ReadError(`a number up to ${MAX_INDICATOR_PARAMETER}`, value);
};

const readColour: Reader<Colour> = (value) => {
  if (/^#[\da-f]{8}$/.test(text(value))) return value as Colour;
  throw new ReadError('a colour', value);
};

const readIndicatorSettings = record({ values: list(readParameter), colours: list(readColour) });

const readMembers = record<ChartLayout>({
  type: orElse(integer, DEFAULT_CHART_LAYOUT.type),
  main: orElse(list(text), DEFAULT_CHART_LAYOUT.main),
  sub: orElse(list(text), DEFAULT_CHART_LAYOUT.sub),
  studies: orElse(dictionary(readIndicatorSettings), DEFAULT_CHART_LAYOUT.studies),
  showsGrid: orElse(flag, DEFAULT_CHART_LAYOUT.showsGrid),
  showsScale: orElse(flag, DEFAULT_CHART_LAYOUT.showsScale),
});

/** Reads stored settings. Uses the default for each one that is missing or invalid. */
export const readLayout = orElse(optional(readMembers, DEFAULT_CHART_LAYOUT), DEFAULT_CHART_LAYOUT);
