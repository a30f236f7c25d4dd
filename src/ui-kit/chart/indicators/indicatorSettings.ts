import type { ChartTheme } from '../config/ChartTheme';
import { type Colour, withAlpha } from '../config/colour';
import type { IndicatorConfig, IndicatorSpec } from './Indicator';
import type { PeriodTips } from './periods';
import type { TipsConfig } from './tips';

/** The user's settings for an indicator: its periods or other parameters, and its colours. */
interface IndicatorSettings {
  readonly values: readonly number[];
  readonly colours: readonly Colour[];
}

/** Settings by the ID of the indicator. Indicators without an entry use their defaults. */
export type IndicatorSettingsById = Readonly<Record<string, IndicatorSettings | undefined>>;

type Members = Readonly<Record<string, unknown>>;

const isTips = (member: unknown): member is TipsConfig =>
  typeof member === 'object' && member !== null && 'label' in member && 'style' in member;

/** Labels of bars, which always have the colours of candles. */
const BAR_LABELS = ['volTips', 'macdTips'];

const linesOf = (config: Members) =>
  Object.entries(config).filter(
    (entry): entry is [string, TipsConfig] => !BAR_LABELS.includes(entry[0]) && isTips(entry[1]),
  );

const periodsIn = ({ calcParams }: Members) => calcParams as readonly PeriodTips[] | undefined;
const valuesIn = ({ calcParam }: Members) => calcParam as Readonly<Record<string, number>>;

/** Settings with the names that are displayed for them. */
export interface NamedIndicatorSettings extends IndicatorSettings {
  /** For each value, its name, such as "N" and "STD", or "MA 1" and "MA 2". */
  readonly parameterNames: readonly string[];
  /** For each colour, the name of its line. */
  readonly lineNames: readonly string[];
  /** For each value, whether it is a number of candles. Other values can have decimals. */
  readonly arePeriods: readonly boolean[];
}

/**
 * Parameters that aren't numbers of candles: the width of a band, and how fast a stop price moves.
 */
const DECIMAL_PARAMETERS = ['std', 'startAf', 'step', 'maxAf'];

export function indicatorSettingsOf(config: IndicatorConfig): NamedIndicatorSettings {
  const members = config as unknown as Members;
  const periods = periodsIn(members);
  if (periods) {
    const names = periods.map(({ tips }, index) => tips.label.replace(/\d+: $/, ` ${index + 1}`));
    return {
      values: periods.map(({ count }) => count),
      colours: periods.map(({ tips }) => tips.style.color as Colour),
      parameterNames: names,
      lineNames: names,
      arePeriods: names.map(() => true),
    };
  }
  const values = valuesIn(members) ?? {};
  return {
    values: Object.values(values),
    colours: linesOf(members).map(([, { style }]) => style.color as Colour),
    parameterNames: Object.keys(values).map((name) => name.replace('Af', '').toUpperCase()),
    arePeriods: Object.keys(values).map((name) => !DECIMAL_PARAMETERS.includes(name)),
    lineNames: linesOf(members).map(([, { label }]) => label.replace(/: $/, '')),
  };
}

const inColour = ({ label, style }: TipsConfig, color = style.color): TipsConfig => ({
  label,
  style: { ...style, color },
});

function withPeriods(periods: readonly PeriodTips[], { colours, values }: IndicatorSettings) {
  return periods.map(({ count, tips }, index): PeriodTips => {
    const period = values[index] ?? count;
    const label = tips.label.replace(/\d+: $/, `${period}: `);
    return { count: period, tips: inColour({ ...tips, label }, colours[index]) };
  });
}

/** Returns the default configuration of an indicator, with the user's settings applied. */
export function configureIndicator<Config extends IndicatorConfig>(
  { defaults, key }: IndicatorSpec<Config>,
  theme: ChartTheme,
  settingsById: IndicatorSettingsById,
): Config {
  const config = defaults(theme);
  const settings = settingsById[key.id];
  if (!settings) return config;
  const members = config as unknown as Members;
  const periods = periodsIn(members);
  if (periods) return { ...config, calcParams: withPeriods(periods, settings) };
  const names = Object.keys(valuesIn(members) ?? {});
  const values = names.map((name, index) => [
    name,
    settings.values[index] ?? valuesIn(members)[name],
  ]);
  const lines = linesOf(members).map(([name, tips], index) => [
    name,
    inColour(tips, settings.colours[index]),
  ]);
  const [first] = settings.colours;
  return {
    ...config,
    ...Object.fromEntries(lines),
    ...(names.length > 0 && { calcParam: Object.fromEntries(values) }),
    ...('fillColor' in config && first && { fillColor: withAlpha(first, 0.1) }),
    ...('dotColor' in config && first && { dotColor: first }),
  };
}
