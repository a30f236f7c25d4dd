/*
 * Renders options as a column of buttons and reports the index of the one clicked. The list keeps
 * no selection of its own: the caller passes `selected` and decides what a click changes.
 * `chooseOption` uses it as the content of a sheet and closes the sheet with the index.
 */
import { Check } from 'lucide-react';
import { type ReactNode, useId } from 'react';
import { textDirectionOf } from '@/lib/text/textDirectionOf';
import { ChoiceButton } from '../ChoiceButton/ChoiceButton';
import { Icon } from '../Icon';
import { scrollToMiddle } from '../scrolling/findVerticalScroller';

export interface Option {
  /**
   * Also the React key of the row, so labels must be unique within a list.
   */
  label: string;
  /** Shown before the label, such as a coin or a preview. */
  leading?: ReactNode;
  /** Replaces the label and `leading`. Screen readers read the label first, then this content. */
  content?: ReactNode;
}

interface OptionListProps {
  options: readonly Option[];
  /**
   * Undefined marks no row, and then nothing is scrolled into view.
   */
  selected: number | undefined;
  onSelect: (index: number) => void;
}

export function OptionList({ options, selected, onSelect }: OptionListProps) {
  // Prefix for the ids that link a button to its `content`, so that two lists on one page don't
  // clash.
  const id = useId();
  return (
    <ul className="space-y-3">
      {options.map(({ label, leading, content }, index) => {
        // Only the selected row gets the scroll ref, which brings it into view when a long list
        // opens.
        const isSelected = index === selected;
        // With `content`, `aria-label` would hide that content from screen readers, so
        // `aria-describedby` points back to it. Without `content`, the visible label names the
        // button and neither attribute is set.
        return (
          <li key={label} ref={isSelected ? scrollToMiddle : null}>
            <ChoiceButton
              selected={isSelected}
              aria-label={content ? label : undefined}
              aria-describedby={content ? `${id}${index}` : undefined}
              onClick={() => onSelect(index)}
              className="flex min-h-12 w-full items-center gap-2 rounded-[10px] border px-3 py-2 text-start text-14 text-primary"
            >
              {content ? (
                <span id={`${id}${index}`} className="contents">
                  {content}
                </span>
              ) : (
                <>
                  {leading}
                  <span className="wrap-anywhere min-w-0 flex-1">
                    <bdi dir={textDirectionOf(label)}>{label}</bdi>
                  </span>
                </>
              )}
              {isSelected && <Icon icon={Check} size={18} />}
            </ChoiceButton>
          </li>
        );
      })}
    </ul>
  );
}
