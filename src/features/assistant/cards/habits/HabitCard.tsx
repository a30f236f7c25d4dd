import { useText } from '@/texts';
import type { CardProps } from '../ResultCard';
import type { BadHabits } from './BadHabits';
import { HabitRow } from './HabitRow';

/** Shows the trading habits that have cost the user money, or praise if there are none. */
export function HabitCard({ content }: Pick<CardProps<BadHabits>, 'content'>) {
  const t = useText();
  const { habits, has_enough_data: hasEnoughData, insufficient_sample_hint: hint } = content;
  // The exchange may leave out `has_enough_data` and send only the hint.
  const hasTooFewTrades = habits.length === 0 && !(hasEnoughData ?? !hint);
  const message =
    content.message || (hasTooFewTrades ? hint || t('ai_aiInsufficientDataHint') : '');
  const hasNoBadHabits = habits.length === 0 && (hasEnoughData ?? !message);
  return (
    <div className="flex flex-col gap-2.5">
      {message && <p>{message}</p>}
      {habits.length > 0 && (
        <>
          <h3 className="font-bold">{t('ai_aiBadHabitListTitle')}</h3>
          <ul className="flex flex-col gap-3 rounded-[10px] bg-fill p-2.5">
            {habits.map((habit) => (
              <HabitRow key={`${habit.type} ${habit.display_name}`} habit={habit} />
            ))}
          </ul>
        </>
      )}
      {hasNoBadHabits && (
        <p className="rounded-[10px] bg-fill px-3 py-2.5 text-12">{t('ai_aiNoBadHabitsHint')}</p>
      )}
    </div>
  );
}
