import { ChevronDown } from 'lucide-react';
import { Icon } from '../Icon';
import { chooseOption } from '../OptionSheet/chooseOption';
import { PressableSurface } from '../PressableSurface/PressableSurface';
import { ShrinkText } from '../ShrinkText/ShrinkText';

interface DropdownSelectorProps {
  /** Title of the sheet with the options. */
  title: string;
  options: readonly string[];
  /** Index of the current option. Defaults to the first one, also if there is no such option. */
  selected?: number | undefined;
  onSelect: (index: number) => void;
  /** Shown before the current option. */
  prefix?: string;
  /** Shown instead of the first option, for lists in which that stands for "nothing selected". */
  placeholder?: string;
}

/**
 * Small text with the current option. If there are others, it has an arrow, and a tap opens a sheet
 * with all of them.
 */
export function DropdownSelector({
  title,
  options,
  selected = 0,
  onSelect,
  prefix = '',
  placeholder,
}: DropdownSelectorProps) {
  const selectedIndex = selected in options ? selected : 0;
  if (options.length === 0) return null;
  const text = (selectedIndex === 0 && placeholder) || `${prefix}${options[selectedIndex]}`;
  if (options.length === 1) return <span className="text-12">{text}</span>;

  const choose = async () => {
    const index = await chooseOption({ title, options, selected: selectedIndex });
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
