import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import type { Habit } from './BadHabits';

/** By the exchange's words for risks; the colours are those of good and bad, not of prices. */
const RISK_COLOURS = {
  red: 'bg-danger',
  yellow: 'bg-warning',
  green: 'bg-success',
};

const DESCRIPTIONS = {
  NIGHT_TRADING: 'ai_aiBadHabitNightTradingDesc',
  CHASING: 'ai_aiBadHabitChasingDesc',
  EARLY_TP: 'ai_aiBadHabitEarlyTpDesc',
  HIGH_LEVERAGE: 'ai_aiBadHabitHighLeverageDesc',
};

/** How the figures of a description stand out, by their names in the text. */
const LOOKS = {
  count: '',
  winRate: 'text-success',
  lossRate: 'text-danger',
  avgLoss: 'text-danger',
  missedGainPct: 'text-warning',
};

const figure = (value: string | null, unit: string) =>
  value === null ? '--' : `${formatDecimal(value, undefined, { trimZeros: true })}${unit}`;

const figuresOf = (habit: Habit): Readonly<Record<keyof typeof LOOKS, string>> => ({
  count: habit.occurrences === null ? '--' : String(habit.occurrences),
  winRate: figure(habit.win_rate, '%'),
  lossRate: figure(habit.loss_rate, '%'),
  avgLoss: figure(habit.avg_loss, ' USDT'),
  missedGainPct: figure(habit.missed_gain_pct, '%'),
});

/** Stands around the names of figures; no text has it. */
const MARK = '\u0001';
const MARKED = Object.fromEntries(Object.keys(LOOKS).map((name) => [name, MARK + name + MARK]));

/** One habit: what it is, what it has cost, and what helps. */
export function HabitEntry({ habit }: { habit: Habit }) {
  const t = useText();
  const { type, display_name: name, risk_level: risk, suggestion } = habit;
  const figures = figuresOf(habit);
  const description = t(type ? DESCRIPTIONS[type] : 'ai_aiBadHabitDefaultDesc', MARKED);
  return (
    <li className="flex flex-col gap-1.5">
      <h4 className="flex items-center gap-1.5 font-bold">
        <span
          className={`size-1.5 shrink-0 rounded-full ${risk ? RISK_COLOURS[risk] : 'bg-fill-strong'}`}
        />
        <span className="min-w-0">{name}</span>
      </h4>
      <p className="text-secondary">
        {description.split(MARK).map((part) =>
          part in figures ? (
            <b key={part} className={LOOKS[part as keyof typeof LOOKS]}>
              {figures[part as keyof typeof LOOKS]}
            </b>
          ) : (
            part
          ),
        )}
      </p>
      {suggestion && (
        <p className="text-secondary">{t('ai_aiBadHabitSuggestionLine', { suggestion })}</p>
      )}
    </li>
  );
}
