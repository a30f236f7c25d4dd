import { X } from 'lucide-react';
import type { ReactNode } from 'react';
import { useText } from '@/texts';
import { Button } from '../Button/Button';
import { IconButton } from '../IconButton/IconButton';
import type { TourControl } from './tour';

interface TourCardProps {
  tour: TourControl;
  title: string;
  children?: ReactNode;
}

/**
 * Card for one step of a tour, with a title, the progress, and buttons for the next and previous
 * step.
 */
export function TourCard({ tour, title, children }: TourCardProps) {
  const t = useText();
  const { order, count, previous, next, finish } = tour;
  return (
    <div className="flex flex-col gap-3 rounded-xl border border-line bg-surface p-3">
      <div className="flex items-start gap-2">
        <h2 className="min-w-0 flex-1 font-bold text-16">{title}</h2>
        <IconButton icon={X} size="small" label={t('kit_close')} onClick={finish} />
      </div>
      {children && <div className="text-14 text-secondary">{children}</div>}
      <div className="flex items-center gap-2">
        <span className="flex-1 text-11 text-secondary tabular-nums">
          <span className="text-primary">{order}</span>/{count}
        </span>
        {previous && (
          <Button
            kind="outlined"
            size="extraSmall"
            fit="loose"
            label={t('kit_previous')}
            onClick={previous}
          />
        )}
        <Button
          size="extraSmall"
          fit="loose"
          label={t(next ? 'kit_next' : 'kit_done')}
          // Ignores the second half of a double tap, which would skip the next step.
          onClick={({ detail }) => detail < 2 && (next ?? finish)()}
        />
      </div>
    </div>
  );
}
