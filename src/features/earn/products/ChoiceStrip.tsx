import { Children, type ReactNode, useEffect, useRef } from 'react';
import { prefersReducedMotion } from '@/ui-kit/theme/prefersReducedMotion';

interface ChoiceStripProps {
  /** ID of the selected card. */
  readonly selectedId: string | undefined;
  /** `ChoiceButton` elements of equal width. */
  readonly children: ReactNode;
}

/** Row of cards that scrolls to the selected one. */
export function ChoiceStrip({ selectedId, children }: ChoiceStripProps) {
  const strip = useRef<HTMLDivElement>(null);
  const count = Children.count(children);
  // biome-ignore lint/correctness/useExhaustiveDependencies: cards that load later may push the selected one out of view
  useEffect(() => {
    if (!selectedId) return;
    strip.current?.querySelector('[aria-pressed=true]')?.scrollIntoView({
      behavior: prefersReducedMotion() ? 'instant' : 'smooth',
      block: 'nearest',
      inline: 'center',
    });
  }, [selectedId, count]);
  return (
    <div ref={strip} className="-mx-4 flex gap-2 overflow-x-auto px-4 [scrollbar-width:none]">
      {children}
    </div>
  );
}
