import { Children, type ReactNode, useEffect, useRef } from 'react';
import { prefersReducedMotion } from '@/ui-kit/theme/prefersReducedMotion';

interface ChoiceStripProps {
  /** The id of what is chosen. */
  readonly chosen: string | undefined;
  /** `Choice`s of the same width. */
  readonly children: ReactNode;
}

/** Cards side by side, with the chosen one in view. */
export function ChoiceStrip({ chosen, children }: ChoiceStripProps) {
  const strip = useRef<HTMLDivElement>(null);
  const count = Children.count(children);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the others may come later than the chosen one
  useEffect(() => {
    if (!chosen) return;
    strip.current?.querySelector('[aria-pressed=true]')?.scrollIntoView({
      behavior: prefersReducedMotion() ? 'instant' : 'smooth',
      block: 'nearest',
      inline: 'center',
    });
  }, [chosen, count]);
  return (
    <div ref={strip} className="-mx-4 flex gap-2 overflow-x-auto px-4 [scrollbar-width:none]">
      {children}
    </div>
  );
}
