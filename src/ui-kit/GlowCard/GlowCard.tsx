import type { ComponentProps } from 'react';
import { Card } from '../Card/Card';

/** Card with a glow at its end, for offers such as red packets or a VIP level. */
export const GlowCard = ({ className = 'p-4', ...props }: ComponentProps<typeof Card>) => (
  <Card
    {...props}
    className={`border border-accent/30 bg-origin-border bg-[radial-gradient(60%_220%_at_100%_50%,--alpha(var(--color-accent)/28%),transparent)] rtl:bg-[radial-gradient(60%_220%_at_0%_50%,--alpha(var(--color-accent)/28%),transparent)] ${className}`}
  />
);
