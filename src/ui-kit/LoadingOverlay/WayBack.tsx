import { type MouseEvent, useEffect, useState } from 'react';
import { useText } from '@/texts';
import { Button } from '../Button/Button';
import type { Hold } from './holds';
import { HELD_MS } from './leaveHeld';

/** What is sent from the first page frees it by itself as soon as it is late. */
const SOON_MS = 300;

/** Whether the user has waited long enough to go back. */
function useMayLeave(since: number): boolean {
  const [passed, setPassed] = useState<number | null>(null);
  useEffect(() => {
    const timer = setTimeout(() => setPassed(since), since + HELD_MS - Date.now());
    return () => clearTimeout(timer);
  }, [since]);
  return passed === since;
}

interface WayBackProps {
  readonly held: readonly Hold[];
  readonly onBack: () => void;
}

/** Says what takes so long, and lets the user go: not every phone has a gesture for that. */
export function WayBack({ held, onBack }: WayBackProps) {
  const t = useText();
  const isFreeSoon = held.some(({ isOnFirstPage }) => isOnFirstPage);
  const begun = Math.min(...held.map(({ since }) => since));
  const mayLeave = useMayLeave(isFreeSoon ? begun + SOON_MS : begun);
  const goBack = (event: MouseEvent) => {
    event.stopPropagation();
    onBack();
  };
  return (
    <>
      {/* Always there, so that screen readers notice what appears in it. */}
      <p role="status" className="not-empty:pt-3">
        {mayLeave && held.findLast(({ about }) => about)?.about}
      </p>
      {mayLeave && (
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
