import { type MouseEvent, useEffect, useState } from 'react';
import { useText } from '@/texts';
import { Button } from '../Button/Button';
import type { Hold } from './holds';

/** What is sent from the first page frees it by itself as soon as it is late. */
const SOON_MS = 300;

function useHasCome(moment: number): boolean {
  const [passed, setPassed] = useState(0);
  useEffect(() => {
    const timer = setTimeout(() => setPassed(moment), moment - Date.now());
    return () => clearTimeout(timer);
  }, [moment]);
  return passed >= moment;
}

interface WayBackProps {
  readonly held: readonly Hold[];
  /** From when on the user may go back. */
  readonly freeAt: number;
  readonly onBack: () => void;
}

/** Says what takes so long, and lets the user go: not every phone has a gesture for that. */
export function WayBack({ held, freeAt, onBack }: WayBackProps) {
  const t = useText();
  const isFreeSoon = held.some(({ isOnFirstPage }) => isOnFirstPage);
  const mayGo = useHasCome(isFreeSoon ? freeAt + SOON_MS : freeAt);
  const goBack = (event: MouseEvent) => {
    event.stopPropagation();
    onBack();
  };
  return (
    <>
      {/* Always there, so that screen readers notice what appears in it. */}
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
