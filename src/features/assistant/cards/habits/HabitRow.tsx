/*
 * Renders one bad habit as a list item: a dot for its risk, its name, a description with
 * highlighted figures, and a suggestion if there is one. The figures are first formatted as text,
 * then wrapped in coloured elements, which `RichText` puts into the translated description.
 */
import { formatDecimal } from '@/lib/numbers';
import { RichText, useText } from '@/texts';
import type { Habit } from './BadHabits';

/**
 * Keys are the exchange's risk levels. These colours mean good and bad; those of rising and falling
 * prices can be swapped in the settings.
 */
const RISK_COLOURS = {
  red: 'bg-danger',
  yellow: 'bg-warning',
  green: 'bg-success',
};

/**
 * Covers the types that `readHabit` accepts. It turns others into null, and the row then uses the
 * default description.
 */
const DESCRIPTIONS = {
  NIGHT_TRADING: 'ai_aiBadHabitNightTradingDesc',
  CHASING: 'ai_aiBadHabitChasingDesc',
  EARLY_TP: 'ai_aiBadHabitEarlyTpDesc',
  HIGH_LEVERAGE: 'ai_aiBadHabitHighLeverageDesc',
};

/** Text colours of the figures in a description, by the names of their placeholders. */
const FIGURE_COLOURS = {
  count: '',
  winRate: 'text-success',
  lossRate: 'text-danger',
  avgLoss: 'text-danger',
  missedGainPct: 'text-warning',
};

/**
 * A missing value gives "--" without a unit, so that it can't be mistaken for zero.
 */
const figureText = (value: string | null, unit: string) =>
  value === null ? '--' : `${formatDecimal(value, undefined, { trimZeros: true })}${unit}`;

/**
 * The names must equal the placeholders in the descriptions. All figures are supplied for every
 * habit, whichever of them its text uses.
 */
const figuresOf = (habit: Habit): Readonly<Record<keyof typeof FIGURE_COLOURS, string>> => ({
  count: habit.occurrences === null ? '--' : String(habit.occurrences),
  winRate: figureText(habit.win_rate, '%'),
  lossRate: figureText(habit.loss_rate, '%'),
  avgLoss: figureText(habit.avg_loss, ' USDT'),
  missedGainPct: figureText(habit.missed_gain_pct, '%'),
});

export function HabitRow({ habit }: { habit: Habit }) {
  const t = useText();
  const { type, display_name: name, risk_level: risk, suggestion } = habit;
  const figures = figuresOf(habit);
  // Pairs of placeholder name and element, turned back into an object for `RichText` below.
  const figureElements = Object.entries(figures).map(([key, value]) => [
    key,
    <b key={key} className={FIGURE_COLOURS[key as keyof typeof FIGURE_COLOURS]}>
      {value}
    </b>,
  ]);
  return (
    <li className="flex flex-col gap-1.5">
      <h4 className="flex items-center gap-1.5 font-bold">
        <span
          className={`size-1.5 shrink-0 rounded-full ${risk ? RISK_COLOURS[risk] : 'bg-fill-strong'}`}
        />
        <span className="min-w-0">{name}</span>
      </h4>
      <p className="text-secondary">
        <RichText
          of={type ? DESCRIPTIONS[type] : 'ai_aiBadHabitDefaultDesc'}
          values={Object.fromEntries(figureElements)}
        />
      </p>
      {suggestion && (
        <p className="text-secondary">{t('ai_aiBadHabitSuggestionLine', { suggestion })}</p>
      )}
    </li>
  );
}
