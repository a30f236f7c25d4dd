import {
  decimalOrNull,
  flag,
  integerZeroIfMissing,
  lenientList,
  oneOf,
  optional,
  orElse,
  type Reader,
  record,
  textOrEmpty,
} from '@/lib/read';

const readRisk = oneOf('red', 'yellow', 'green');

const readHabit = record({
  type: orElse(oneOf('NIGHT_TRADING', 'CHASING', 'EARLY_TP', 'HIGH_LEVERAGE'), null),
  display_name: textOrEmpty,
  occurrences: integerZeroIfMissing,
  /** All rates are percentages; `avg_loss` is in USDT. */
  win_rate: decimalOrNull,
  avg_loss: decimalOrNull,
  loss_rate: decimalOrNull,
  missed_gain_pct: decimalOrNull,
  risk_level: orElse((value) => readRisk(textOrEmpty(value).toLowerCase()), null),
  suggestion: textOrEmpty,
});

export type Habit = ReturnType<typeof readHabit>;

export interface BadHabits {
  /** Null if the exchange doesn't send it. */
  readonly has_enough_data: boolean | null;
  readonly message: string;
  /** Sent instead of `message` if the user has made too few trades. */
  readonly insufficient_sample_hint: string;
  readonly habits: readonly Habit[];
}

export const readBadHabits: Reader<BadHabits> = record({
  has_enough_data: orElse(optional(flag), null),
  message: textOrEmpty,
  insufficient_sample_hint: textOrEmpty,
  habits: lenientList(readHabit),
});
