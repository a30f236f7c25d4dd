import { type MouseEvent, useEffect, useState } from 'react';
import { useText } from '@/texts';
import { Button } from '../Button/Button';
import type { PageBlock } from './pageBlocks';

/**
 * Additional delay on the first page, which is unblocked automatically if a request is late. The
 * back button would only flash up.
 */
const SOON_MS = 300;

function useHasCome(moment: number): boolean {
  const [passed, setPassed] = useState(0);
  useEffect(() => {
    const timer = setTimeout(() => setPassed(moment), moment - Date.now());
    return () => clearTimeout(timer);
  }, [moment]);
  return passed >= moment;
}

interface LateRequestNoticeProps {
  readonly held: readonly PageBlock[];
  /** Time from which the user can go back, in milliseconds. */
  readonly freeAt: number;
  readonly onBack: () => void;
}

/** Shows what takes so long, and a back button, as not every phone has a back gesture. */
export function LateRequestNotice({ held, freeAt, onBack }: LateRequestNoticeProps) {
  const t = useText();
  const isFreeSoon = held.some(({ isOnFirstPage }) => isOnFirstPage);
  const mayGo = useHasCome(isFreeSoon ? freeAt + SOON_MS : freeAt);
  const goBack = (event: MouseEvent) => {
    event.stopPropagation();
    onBack();
  };
  return (
    <>
      {/* Always rendered, so that screen readers announce text that appears in it. */}
      <p role="status" className="not-empty:pt-3">
        {mayGo && held.flatMap(({ about }) => about ?? []).join('\n')}
      </p>
      {mayGo && (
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
