import { ChevronDown } from 'lucide-react';
import { PERIODS, type Period } from '@/data/copying/leaders';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PopupMenu } from '@/ui-kit/PopupMenu/PopupMenu';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

interface PeriodMenuProps {
  readonly period: Period;
  readonly onChange: (period: Period) => void;
}

/** Menu for the number of days that the displayed figures cover. */
export function PeriodMenu({ period, onChange }: PeriodMenuProps) {
  const t = useText();
  return (
    <PopupMenu
      trigger={
        <PressableSurface className="touch-target flex shrink-0 items-center gap-0.5 rounded font-medium text-12">
          {t('trade_days', { count: period })}
          <Icon icon={ChevronDown} size={14} className="text-tertiary" />
        </PressableSurface>
      }
      entries={PERIODS.map((days) => ({
        label: t('trade_days', { count: days }),
        selected: days === period,
        onSelect: () => onChange(days),
      }))}
    />
  );
}
