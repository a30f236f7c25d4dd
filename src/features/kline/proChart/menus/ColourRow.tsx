import { Check } from 'lucide-react';
import type { Colour } from '@/ui-kit/chart/config/colour';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

export const COLOURS: readonly Colour[] = [
  ...(['#2196f3ff', '#f44336ff', '#4caf50ff', '#ff9800ff'] as const),
  ...(['#9c27b0ff', '#00bcd4ff', '#ffeb3bff', '#e91e63ff'] as const),
];

interface ColourRowProps {
  /** For screen readers. */
  readonly label: string;
  /** Displayed in front of the colours. */
  readonly name: string;
  readonly value: Colour;
  readonly onChange: (colour: Colour) => void;
  readonly colours?: readonly Colour[];
}

/**
 * Lets the user choose the colour of a line, from a few that are easy to distinguish in both
 * themes.
 */
export const ColourRow = ({ colours = COLOURS, label, name, onChange, value }: ColourRowProps) => (
  <fieldset aria-label={label} className="flex min-h-11 items-center gap-2">
    <span className="w-16 shrink-0 truncate text-12 text-secondary">{name}</span>
    <span className="flex min-w-0 flex-1 justify-between">
      {colours.map((colour) => (
        <PressableSurface
          key={colour}
          aria-label={colour.slice(0, 7)}
          aria-pressed={colour === value}
          onClick={() => onChange(colour)}
          style={{ background: colour }}
          className="grid size-6 place-items-center rounded-full text-black"
        >
          {colour === value && <Icon icon={Check} size={14} />}
        </PressableSurface>
      ))}
    </span>
  </fieldset>
);
