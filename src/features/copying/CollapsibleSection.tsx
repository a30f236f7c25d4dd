/*
 * Shows a title that opens and closes the content below it. Closed content isn't rendered at all,
 * so state inside the children is lost on closing and starts afresh on opening.
 */
import { ChevronDown } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

interface CollapsibleSectionProps {
  readonly title: string;
  readonly isOpenAtFirst?: boolean;
  readonly children: ReactNode;
}

export function CollapsibleSection({
  title,
  isOpenAtFirst = false,
  children,
}: CollapsibleSectionProps) {
  // The prop only sets the initial state. Changing it later neither opens nor closes a mounted
  // section.
  const [isOpen, setOpen] = useState(isOpenAtFirst);
  return (
    <section className="space-y-4">
      <PressableSurface
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
        className="flex min-h-11 items-center gap-1 rounded-lg font-bold text-14"
      >
        {title}
        <Icon
          icon={ChevronDown}
          size={16}
          className={`transition-transform duration-200 ${isOpen ? 'rotate-180' : ''}`}
        />
      </PressableSurface>
      {isOpen && children}
    </section>
  );
}
