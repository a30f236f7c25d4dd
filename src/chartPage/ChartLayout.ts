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
import type { Studies } from '@/ui-kit/chart/indicators/studies';

/** How a user wants a symbol's chart, apart from what is drawn on it. */
export interface ChartLayout {
  /** A number of `createChartType`. */
  readonly type: number;
  /** Indicators over the candles, and those below with a pane each, by their ids. */
  readonly main: readonly string[];
  readonly sub: readonly string[];
  readonly studies: Studies;
  readonly showsGrid: boolean;
  readonly showsScale: boolean;
}

const CANDLES = 1;

export const FIRST_LAYOUT: ChartLayout = {
  type: CANDLES,
  main: [],
  sub: ['volMa'],
  studies: {},
  showsGrid: true,
  showsScale: true,
};

/** A period of thousands of candles would have no values, and take long to have none. */
export const LARGEST_STUDY_VALUE = 500;

const value: Reader<number> = (sent) => {
  if (typeof sent === 'number' && sent > 0 && sent <= LARGEST_STUDY_VALUE) return sent;
  throw new ReadError(`a number up to ${LARGEST_STUDY_VALUE}`, sent);
};

const colour: Reader<Colour> = (sent) => {
  if (/^#[\da-f]{8}$/.test(text(sent))) return sent as Colour;
  throw new ReadError('a colour', sent);
};

const study = record({ values: list(value), colours: list(colour) });

const members = record<ChartLayout>({
  type: orElse(integer, FIRST_LAYOUT.type),
  main: orElse(list(text), FIRST_LAYOUT.main),
  sub: orElse(list(text), FIRST_LAYOUT.sub),
  studies: orElse(dictionary(study), FIRST_LAYOUT.studies),
  showsGrid: orElse(flag, FIRST_LAYOUT.showsGrid),
  showsScale: orElse(flag, FIRST_LAYOUT.showsScale),
});

/** What is missing or broken is as it was at first. */
export const readLayout = orElse(optional(members, FIRST_LAYOUT), FIRST_LAYOUT);
