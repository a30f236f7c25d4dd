import type { ReactNode } from 'react';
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
