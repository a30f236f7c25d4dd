import type { ChartTheme } from '../config/ChartTheme';
import { type Colour, withAlpha } from '../config/colour';
import type { IndicatorConfig, IndicatorSpec } from './Indicator';
import type { PeriodTips } from './periods';
import type { TipsConfig } from './tips';

/** What a user has set for an indicator: its periods, or what else it counts with, and its colours. */
interface Study {
  readonly values: readonly number[];
  readonly colours: readonly Colour[];
}

/** By the indicator's id. The others are as they come. */
export type Studies = Readonly<Record<string, Study | undefined>>;

type Members = Readonly<Record<string, unknown>>;

const isTips = (member: unknown): member is TipsConfig =>
  typeof member === 'object' && member !== null && 'label' in member && 'style' in member;

/** These name bars, which have the colours of candles. */
const OF_BARS = ['volTips', 'macdTips'];

const linesOf = (config: Members) =>
  Object.entries(config).filter(
    (entry): entry is [string, TipsConfig] => !OF_BARS.includes(entry[0]) && isTips(entry[1]),
  );

const periodsIn = ({ calcParams }: Members) => calcParams as readonly PeriodTips[] | undefined;
const valuesIn = ({ calcParam }: Members) => calcParam as Readonly<Record<string, number>>;

/** With what its values and its lines are called: "MA 1" and "MA 2", or "N" and "STD". */
export interface NamedStudy extends Study {
  readonly names: readonly string[];
  readonly lines: readonly string[];
  /** Which values count candles; the others may have decimals. */
  readonly periods: readonly boolean[];
}

/** The width of a band, and how fast a stop follows. */
const WITH_DECIMALS = ['std', 'startAf', 'step', 'maxAf'];

export function studyOf(config: IndicatorConfig): NamedStudy {
  const members = config as unknown as Members;
  const periods = periodsIn(members);
  if (periods) {
    const names = periods.map(({ tips }, at) => tips.label.replace(/\d+: $/, ` ${at + 1}`));
    return {
      values: periods.map(({ count }) => count),
      colours: periods.map(({ tips }) => tips.style.color as Colour),
      names,
      lines: names,
      periods: names.map(() => true),
    };
  }
  const values = valuesIn(members) ?? {};
  return {
    values: Object.values(values),
    colours: linesOf(members).map(([, { style }]) => style.color as Colour),
    names: Object.keys(values).map((name) => name.replace('Af', '').toUpperCase()),
    periods: Object.keys(values).map((name) => !WITH_DECIMALS.includes(name)),
    lines: linesOf(members).map(([, { label }]) => label.replace(/: $/, '')),
  };
}

const inColour = ({ label, style }: TipsConfig, color = style.color): TipsConfig => ({
  label,
  style: { ...style, color },
});

function withPeriods(periods: readonly PeriodTips[], { colours, values }: Study) {
  return periods.map(({ count, tips }, at): PeriodTips => {
    const next = values[at] ?? count;
    const label = tips.label.replace(/\d+: $/, `${next}: `);
    return { count: next, tips: inColour({ ...tips, label }, colours[at]) };
  });
}

/** The configuration that an indicator starts with, and in it what the user has set. */
export function configured<Config extends IndicatorConfig>(
  { defaults, key }: IndicatorSpec<Config>,
  theme: ChartTheme,
  studies: Studies,
): Config {
  const config = defaults(theme);
  const study = studies[key.id];
  if (!study) return config;
  const members = config as unknown as Members;
  const periods = periodsIn(members);
  if (periods) return { ...config, calcParams: withPeriods(periods, study) };
  const names = Object.keys(valuesIn(members) ?? {});
  const values = names.map((name, at) => [name, study.values[at] ?? valuesIn(members)[name]]);
  const lines = linesOf(members).map(([name, tips], at) => [
    name,
    inColour(tips, study.colours[at]),
  ]);
  const [first] = study.colours;
  return {
    ...config,
    ...Object.fromEntries(lines),
    ...(names.length > 0 && { calcParam: Object.fromEntries(values) }),
    ...('fillColor' in config && first && { fillColor: withAlpha(first, 0.1) }),
    ...('dotColor' in config && first && { dotColor: first }),
  };
}
