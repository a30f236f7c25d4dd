import { ChevronDown } from 'lucide-react';
import { Icon } from '../Icon';
import { chooseOption } from '../OptionSheet/chooseOption';
import { PressableSurface } from '../PressableSurface/PressableSurface';
import { ShrinkText } from '../ShrinkText/ShrinkText';

interface DropdownSelectorProps {
  /** Of the sheet that it opens. */
  title: string;
  options: readonly string[];
  /** The index of the option shown; the first one when there is no such option. */
  selected?: number | undefined;
  onSelect: (index: number) => void;
  /** Stands before the option. */
  prefix?: string;
  /** Stands there while the first option, which is no choice, is in force. */
  placeholder?: string;
}

/** The option in force, small, with an arrow where there are others to choose from. */
export function DropdownSelector({
  title,
  options,
  selected = 0,
  onSelect,
  prefix = '',
  placeholder,
}: DropdownSelectorProps) {
  const shown = selected in options ? selected : 0;
  if (options.length === 0) return null;
  const text = (shown === 0 && placeholder) || `${prefix}${options[shown]}`;
  if (options.length === 1) return <span className="text-12">{text}</span>;

  const choose = async () => {
    const index = await chooseOption({ title, options, selected: shown });
    if (index !== undefined) onSelect(index);
  };
  return (
    <PressableSurface
      aria-haspopup="dialog"
      onClick={choose}
      className="touch-target inline-flex min-w-0 max-w-full items-center gap-1 rounded text-12"
    >
      <ShrinkText min={10}>{text}</ShrinkText>
      <Icon icon={ChevronDown} size={14} className="text-tertiary" />
    </PressableSurface>
  );
}
