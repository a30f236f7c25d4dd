import { PressableSurface } from '../PressableSurface/PressableSurface';

interface ChipProps {
  label: string;
  /** One of several to choose from; without it the chip is an action, such as "Max". */
  selected?: boolean;
  onClick: () => void;
  /** For its place. */
  className?: string;
}

const look = (selected: boolean | undefined) => {
  if (selected === undefined) return 'bg-fill text-primary';
  return selected ? 'bg-highlight font-bold text-primary' : 'font-medium text-tertiary';
};

export function Chip({ label, selected, onClick, className = '' }: ChipProps) {
  return (
    <PressableSurface
      aria-pressed={selected}
      onClick={onClick}
      className={`touch-target inline-flex min-h-8 shrink-0 items-center justify-center rounded-lg px-3 text-12 transition-colors duration-180 ${look(selected)} ${className}`}
    >
      <span className="line-clamp-2">{label}</span>
    </PressableSurface>
  );
}
