import { ChoiceButton } from '../ChoiceButton/ChoiceButton';
import { PressableSurface } from '../PressableSurface/PressableSurface';
import { ShrinkText } from '../ShrinkText/ShrinkText';

interface ChipProps {
  label: string;
  /** Whether this is the selected one of several options. Omit it for an action, such as "Max". */
  selected?: boolean;
  onClick: () => void;
  /** For margins and position. */
  className?: string;
}

const SHAPE =
  'touch-target inline-flex min-h-8 shrink-0 items-center justify-center rounded-lg px-3 text-12';

export function Chip({ label, selected, onClick, className = '' }: ChipProps) {
  const text = (
    <ShrinkText wraps min={8}>
      {label}
    </ShrinkText>
  );
  if (selected === undefined) {
    return (
      <PressableSurface onClick={onClick} className={`bg-fill text-primary ${SHAPE} ${className}`}>
        {text}
      </PressableSurface>
    );
  }
  return (
    <ChoiceButton selected={selected} onClick={onClick} className={`border ${SHAPE} ${className}`}>
      {text}
    </ChoiceButton>
  );
}
