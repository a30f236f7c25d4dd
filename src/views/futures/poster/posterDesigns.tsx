/*
 * Adds a mountain design to the shared poster backgrounds, in the same form of a glow colour and
 * an SVG drawing.
 */
import { posterBackgrounds } from '@/views/posters';

/**
 * Drawn in this order, so the second ridge covers the first. Both run from x = -10 to 290, beyond
 * the 270 units in view, which keeps their side outlines out of the picture.
 */
const RIDGES = [
  'M-10 420L40 350L78 384L140 282L176 330L214 252L290 360V480H-10Z',
  'M-10 450L52 396L104 430L166 350L206 392L290 318V480H-10Z',
] as const;

/** The designs that all posters offer, plus one for positions. */
export const posterDesigns: typeof posterBackgrounds = {
  ...posterBackgrounds,
  peaks: {
    glowColour: '#0b6b66',
    drawing: (
      <>
        <circle cx={206} cy={226} r={26} fill="#ffd978" opacity={0.85} />
        {RIDGES.map((ridge, depth) => (
          <path
            key={ridge}
            d={ridge}
            fill={depth === 0 ? '#0d3b42' : '#082a31'}
            stroke="#28d2e5"
            opacity={0.9}
          />
        ))}
        <path d="M-10 420L40 350L78 384L140 282L176 330L214 252" stroke="#fff" strokeWidth={2.5} />
      </>
    ),
  },
};
