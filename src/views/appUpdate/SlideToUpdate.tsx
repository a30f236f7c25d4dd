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
  const dragStartX = useRef<number | null>(null);
  const [isCompleted, setCompleted] = useState(false);

  const showProgress = (progress: number) =>
    track.current?.style.setProperty('--progress', String(progress));
  const complete = async () => {
    if (isCompleted) return;
    setCompleted(true);
    showProgress(1);
    await onComplete();
    if (!resetAfterComplete) return;
    setCompleted(false);
    showProgress(0);
  };

  const progressAt = ({ clientX, currentTarget }: PointerEvent) => {
    const length = (track.current?.clientWidth ?? 0) - currentTarget.clientWidth - 2 * MARGIN;
    const distance = (clientX - (dragStartX.current ?? clientX)) * readingDirectionSign();
    return length > 0 ? Math.min(1, Math.max(0, distance / length)) : 0;
  };
  const release = (event: PointerEvent) => {
    if (dragStartX.current === null) return;
    const progress = progressAt(event);
    dragStartX.current = null;
    delete track.current?.dataset.held;
    if (event.type === 'pointerup' && progress >= THRESHOLD) void complete();
    else showProgress(0);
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
          dragStartX.current = event.clientX;
          if (track.current) track.current.dataset.held = '';
        }}
        onPointerMove={(event) => dragStartX.current !== null && showProgress(progressAt(event))}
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
