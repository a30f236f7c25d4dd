import { useText } from '@/texts';
import type { CardProps } from '../ResultCard';
import type { BadHabits } from './BadHabits';
import { HabitEntry } from './HabitEntry';

/** Shows the trading habits that have cost the user money, or praise if there are none. */
export function HabitCard({ content }: Pick<CardProps<BadHabits>, 'content'>) {
  const t = useText();
  const { habits, has_enough_data: isKnown, insufficient_sample_hint: hint } = content;
  // The exchange may leave out `has_enough_data` and send only the hint.
  const isTooEarly = habits.length === 0 && !(isKnown ?? !hint);
  const message = content.message || (isTooEarly ? hint || t('ai_aiInsufficientDataHint') : '');
  const isWithout = habits.length === 0 && (isKnown ?? !message);
  return (
    <div className="flex flex-col gap-2.5">
      {message && <p>{message}</p>}
      {habits.length > 0 && (
        <>
          <h3 className="font-bold">{t('ai_aiBadHabitListTitle')}</h3>
          <ul className="flex flex-col gap-3 rounded-[10px] bg-fill p-2.5">
            {habits.map((habit) => (
              <HabitEntry key={`${habit.type} ${habit.display_name}`} habit={habit} />
            ))}
          </ul>
        </>
      )}
      {isWithout && (
        <p className="rounded-[10px] bg-fill px-3 py-2.5 text-12">{t('ai_aiNoBadHabitsHint')}</p>
      )}
    </div>
  );
}
