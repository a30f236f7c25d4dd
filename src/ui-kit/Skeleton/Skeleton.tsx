import { Fragment, type ReactNode } from 'react';
import { useText } from '@/texts';

interface SkeletonProps {
  children: ReactNode;
  className?: string;
}

/**
 * Placeholder in the shape of the content that is loading. Contains `SkeletonBlock`s, with a band
 * of light that moves across them.
 */
export function Skeleton({ children, className = '' }: SkeletonProps) {
  const t = useText();
  return (
    <div role="status" aria-label={t('kit_loading')} className={`skeleton ${className}`}>
      {children}
    </div>
  );
}

/** Placeholder for one text, number or picture in a `Skeleton`. `className` sets its size. */
export const SkeletonBlock = ({ className }: { className: string }) => (
  <span className={`block max-w-full shrink-0 rounded bg-skeleton ${className}`} />
);

export const repeat = (count: number, part: ReactNode) =>
  [...Array(count).keys()].map((index) => <Fragment key={index}>{part}</Fragment>);
