import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

interface TextButtonProps {
  readonly label: string;
  /** The button is disabled if this is undefined. */
  readonly onClick: (() => unknown) | undefined;
}

export const TextButton = ({ label, onClick }: TextButtonProps) => (
  <PressableSurface
    disabled={!onClick}
    onClick={onClick}
    className="touch-target shrink-0 rounded-lg px-2 py-1.5 font-medium text-14 text-accent disabled:opacity-50"
  >
    {label}
  </PressableSurface>
);
