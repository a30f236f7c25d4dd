import { type MouseEvent, useEffect, useState } from 'react';
import { useText } from '@/texts';
import { Button } from '../Button/Button';
import type { PageBlock } from './pageBlocks';

/**
 * Additional delay of the back button on the app's first page. That page is unblocked automatically
 * if a request is late, so the button would only flash up.
 */
const FIRST_PAGE_DELAY_MS = 300;

function useHasPassed(time: number): boolean {
  const [passedTime, setPassedTime] = useState(0);
  useEffect(() => {
    const timer = setTimeout(() => setPassedTime(time), time - Date.now());
    return () => clearTimeout(timer);
  }, [time]);
  return passedTime >= time;
}

interface LateRequestNoticeProps {
  readonly blocks: readonly PageBlock[];
  /** Time from which the user can go back, in milliseconds. */
  readonly canLeaveAt: number;
  readonly onBack: () => void;
}

/** Names the late request, and shows a back button, as not every phone has a back gesture. */
export function LateRequestNotice({ blocks, canLeaveAt, onBack }: LateRequestNoticeProps) {
  const t = useText();
  const isOnFirstPage = blocks.some(({ isOnFirstPage }) => isOnFirstPage);
  const canLeave = useHasPassed(isOnFirstPage ? canLeaveAt + FIRST_PAGE_DELAY_MS : canLeaveAt);
  const goBack = (event: MouseEvent) => {
    event.stopPropagation();
    onBack();
  };
  return (
    <>
      {/* Always rendered, so that screen readers announce text that appears in it. */}
      <p role="status" className="not-empty:pt-3">
        {canLeave && blocks.flatMap(({ lateText }) => lateText ?? []).join('\n')}
      </p>
      {canLeave && (
        <Button
          kind="tonal"
          size="small"
          fit="loose"
          label={t('kit_back')}
          onClick={goBack}
          className="mt-3"
        />
      )}
    </>
  );
}
