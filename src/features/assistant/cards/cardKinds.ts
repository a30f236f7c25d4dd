import { readBadHabits } from './habits/BadHabits';
import { HabitCard } from './habits/HabitCard';
import type { Analysis, CardKind } from './ResultCard';

// biome-ignore lint/suspicious/noExplicitAny: each kind reads what only its own view is given
type AnyKind = CardKind<any>;

/** Results of other analyses show their words alone. */
export const cardKinds: Partial<Record<Analysis, AnyKind>> = {
  BAD_HABIT_ANALYSIS: { read: readBadHabits, View: HabitCard },
};
