import { Fragment, type ReactNode } from 'react';
import { useText } from '@/texts';

interface SkeletonProps {
  children: ReactNode;
  className?: string;
}

/**
 * Stands in for content that is on its way, in the same shape: blocks of `SkeletonBlock` under one
 * band of light that passes over them.
 */
export function Skeleton({ children, className = '' }: SkeletonProps) {
  const t = useText();
  return (
    <div role="status" aria-label={t('kit_loading')} className={`skeleton ${className}`}>
      {children}
    </div>
  );
}

/** One text, number or picture of a `Skeleton`: `<SkeletonBlock className="h-3 w-20" />`. */
export const SkeletonBlock = ({ className }: { className: string }) => (
  <span className={`block max-w-full shrink-0 rounded bg-skeleton ${className}`} />
);

/** The same part so many times. */
export const repeat = (count: number, part: ReactNode) =>
  [...Array(count).keys()].map((place) => <Fragment key={place}>{part}</Fragment>);
