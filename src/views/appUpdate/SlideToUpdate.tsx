import { ChevronsRight } from 'lucide-react';
import { type PointerEvent, useRef, useState } from 'react';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { readingDirectionSign } from '@/ui-kit/theme/readingDirectionSign';
import './slide.css';

/** Fraction of the track after which the slide counts as complete. */
const THRESHOLD = 0.8;
/** Space on both sides of the thumb, in pixels. */
const MARGIN = 4;

interface SlideToUpdateProps {
  readonly onComplete: () => Promise<void>;
  /** Whether the user can slide again afterwards. */
  readonly resetAfterComplete: boolean;
}

/** Button that can't be pressed by accident: the user has to drag its thumb to the other end. */
export function SlideToUpdate({ onComplete, resetAfterComplete }: SlideToUpdateProps) {
  const t = useText();
  const track = useRef<HTMLDivElement>(null);
  const heldAt = useRef<number | null>(null);
  const [isCompleted, setCompleted] = useState(false);

  const show = (progress: number) =>
    track.current?.style.setProperty('--progress', String(progress));
  const complete = async () => {
    if (isCompleted) return;
    setCompleted(true);
    show(1);
    await onComplete();
    if (!resetAfterComplete) return;
    setCompleted(false);
    show(0);
  };

  const progressAt = ({ clientX, currentTarget }: PointerEvent) => {
    const length = (track.current?.clientWidth ?? 0) - currentTarget.clientWidth - 2 * MARGIN;
    const moved = (clientX - (heldAt.current ?? clientX)) * readingDirectionSign();
    return length > 0 ? Math.min(1, Math.max(0, moved / length)) : 0;
  };
  const release = (event: PointerEvent) => {
    if (heldAt.current === null) return;
    const progress = progressAt(event);
    heldAt.current = null;
    delete track.current?.dataset.held;
    if (event.type === 'pointerup' && progress >= THRESHOLD) void complete();
    else show(0);
  };
  return (
    <div ref={track} className="slide-track">
      <span className="slide-label">{t('launch_appUpgradeSlideContent')}</span>
      <button
        type="button"
        aria-label={t('launch_appUpgradeTitle')}
        className="slide-thumb"
        onPointerDown={(event) => {
          if (isCompleted || !event.isPrimary) return;
          event.currentTarget.setPointerCapture(event.pointerId);
          heldAt.current = event.clientX;
          if (track.current) track.current.dataset.held = '';
        }}
        onPointerMove={(event) => heldAt.current !== null && show(progressAt(event))}
        onPointerUp={release}
        onPointerCancel={release}
        // `detail` is 0 only for clicks by keyboard or screen reader.
        onClick={({ detail }) => detail === 0 && void complete()}
      >
        <Icon icon={ChevronsRight} size={24} />
      </button>
    </div>
  );
}
