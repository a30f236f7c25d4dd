import { ChevronDown } from 'lucide-react';
import { useState } from 'react';
import { Icon } from '../Icon';
import { PressableSurface } from '../PressableSurface/PressableSurface';

interface DropdownTitleButtonProps {
  title: string;
  /** Opens the options. Must resolve when they close, as `() => chooseOption({ … })` does. */
  onClick: () => Promise<unknown>;
}

/**
 * Title of a page that shows one of several things, such as a contract. A tap lets the user choose
 * another. Passed to the navigation bar as its `title`.
 */
export function DropdownTitleButton({ title, onClick }: DropdownTitleButtonProps) {
  const [open, setOpen] = useState(false);
  const choose = () => {
    setOpen(true);
    void onClick().finally(() => setOpen(false));
  };
  return (
    <h1 className="min-w-0 font-bold text-18">
      <PressableSurface
        aria-haspopup="dialog"
        aria-expanded={open}
        onClick={choose}
        className="touch-target flex max-w-full items-center gap-1 rounded-lg px-1"
      >
        <span className="truncate">{title}</span>
        <Icon
          icon={ChevronDown}
          className={`text-tertiary transition-transform duration-200 ${open ? 'rotate-180' : ''}`}
        />
      </PressableSurface>
    </h1>
  );
}
