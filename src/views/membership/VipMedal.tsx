/*
 * Draws a VIP level as a hexagonal medal: an SVG with two ribbons, a frame and a face, and the
 * level as text on top. `metalOf` picks the metal, which is passed on as `data-metal`, while the
 * shapes take their colours from CSS variables. Screen readers get a single image label instead of
 * the parts.
 */
import { useId } from 'react';
import { metalOf } from './metalOf';
import './vipTag.css';

interface VipMedalProps {
  readonly level: number;
  readonly size?: number;
}

/**
 * `size` is in pixels and also scales the text: at 150 the level is 45 pixels high and the word
 * above it 0.36 of that, about 16.
 */
export function VipMedal({ level, size = 150 }: VipMedalProps) {
  // Gradient ids are shared by the whole page, so each medal needs its own prefix to keep its
  // fills apart from another medal's.
  const id = useId();
  return (
    <span
      role="img"
      aria-label={`VIP${level}`}
      data-metal={metalOf(level)}
      style={{ width: size, height: size }}
      className="vip-medal"
    >
      <svg aria-hidden="true" viewBox="0 0 150 150">
        <defs>
          <linearGradient id={`${id}frame`} x2="1" y2="1">
            <stop stopColor="var(--metal-light)" />
            <stop offset=".5" stopColor="var(--metal-dark)" />
            <stop offset="1" stopColor="var(--metal-light)" />
          </linearGradient>
          <linearGradient id={`${id}face`} x2="1" y2="1">
            <stop stopColor="var(--metal-dark)" />
            <stop offset=".5" stopColor="var(--metal-light)" />
            <stop offset="1" stopColor="var(--metal-end)" />
          </linearGradient>
        </defs>
        <path
          d="M34 88 14 122l21 1 10 18 22-37m49-16 20 34-21 1-10 18-22-37"
          fill="var(--metal-dark)"
          opacity=".75"
        />
        <path
          d="M75 8 127 38v60L75 128 23 98V38z"
          fill={`url(#${id}frame)`}
          strokeLinejoin="round"
          strokeWidth="6"
          stroke={`url(#${id}frame)`}
        />
        <path
          d="M75 20 117 44v48L75 116 33 92V44z"
          fill={`url(#${id}face)`}
          strokeLinejoin="round"
          strokeWidth="3"
          stroke="var(--metal-light)"
        />
      </svg>
      <span style={{ fontSize: size * 0.3 }} className="-mt-[10%] leading-none">
        <span className="block text-center text-[0.36em] tracking-widest">VIP</span>
        <span className="block text-center">{level}</span>
      </span>
    </span>
  );
}
