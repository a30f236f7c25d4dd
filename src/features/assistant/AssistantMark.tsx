/*
 * Draws the assistant's icon as an inline SVG: a head with an antenna, a dark visor with two eyes,
 * and a small spark below. The shapes are laid out on a 48 by 48 grid and scaled to `size`.
 */
import { useId } from 'react';

interface AssistantMarkProps {
  size?: number;
  className?: string;
}

/** The assistant's icon. Decorative, so it is hidden from screen readers. */
export function AssistantMark({ size = 36, className = '' }: AssistantMarkProps) {
  // Gradient ids are shared by the whole page, so each icon needs its own for its fills to find
  // the right gradient.
  const id = useId();
  return (
    <svg
      aria-hidden="true"
      viewBox="0 0 48 48"
      width={size}
      height={size}
      className={`shrink-0 ${className}`}
    >
      <linearGradient id={id} x1="0" y1="0" x2="1" y2="1">
        <stop offset="0" stopColor="#0091fa" />
        <stop offset="0.55" stopColor="#08c0fc" />
        <stop offset="1" stopColor="#0feffe" />
      </linearGradient>
      <path d="M24 8V4.5" stroke={`url(#${id})`} strokeWidth={2.5} strokeLinecap="round" />
      <circle cx={24} cy={4} r={2.5} fill="#0feffe" />
      <rect x={6} y={9} width={36} height={31} rx={13} fill={`url(#${id})`} />
      <rect x={10.5} y={15} width={27} height={17} rx={8.5} fill="#06222b" />
      <path d="M18.5 20.5v5M29.5 20.5v5" stroke="#7df3ff" strokeWidth={3} strokeLinecap="round" />
      <path d="m24 42 1.4 2.6L28 46l-2.6.4L24 48l-1.4-1.6L20 46l2.6-1.4z" fill="#0feffe" />
    </svg>
  );
}
