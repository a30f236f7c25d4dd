/*
 * Shows short options in a four-column panel that unrolls from a given height on the screen.
 * `chooseFromGrid` measures that height at the bottom of a bar and passes the overlay's control
 * in. A click closes the overlay with the option's value, while the rest of the control drives the
 * dialog through `useModal`.
 */
import { Dialog } from '@base-ui/react/dialog';
import { Choice } from '../Choice/Choice';
import { useOverlayPlace } from '../overlays/OverlayPlaceContext';
import type { OverlayControl } from '../overlays/openOverlay';
import { useModal } from '../overlays/useModal';

export interface GridQuestion {
  /** Names the panel for those who can't see it. */
  label: string;
  /**
   * Each value is the result of a choice and also the React key, so it must be unique.
   */
  options: readonly { readonly value: string; readonly label: string }[];
  /**
   * If it is undefined or matches no value, no option is marked as chosen.
   */
  selected?: string | undefined;
}

interface OptionGridDropdownProps extends GridQuestion {
  /** Where the panel comes out, in pixels from the top of the screen. */
  top: number;
  control: OverlayControl<string>;
}

export function OptionGridDropdown({
  label,
  options,
  selected,
  top,
  control: { close, ...modal },
}: OptionGridDropdownProps) {
  // Backdrop and panel both start at `top`, which leaves the bar above them uncovered. The height
  // limit keeps 44 pixels free at the bottom: with `top` 100 on a screen 800 high, the panel gets
  // at most 656 and then scrolls.
  return (
    <Dialog.Root {...useModal(modal)}>
      <Dialog.Portal container={useOverlayPlace()}>
        <Dialog.Backdrop className="overlay-backdrop" style={{ top }} />
        <Dialog.Popup
          aria-label={label}
          className="fixed inset-x-0 z-100 grid grid-cols-4 gap-2.5 overflow-y-auto overscroll-contain rounded-b-2xl bg-surface p-4 outline-none transition-[clip-path] duration-180 ease-out [clip-path:inset(0)] data-ending-style:[clip-path:inset(0_0_100%)] data-starting-style:[clip-path:inset(0_0_100%)]"
          style={{ top, maxHeight: `calc(100% - ${top}px - 44px)` }}
        >
          {options.map(({ value, label: text }) => (
            <Choice
              key={value}
              chosen={value === selected}
              onClick={() => close(value)}
              className="h-9 truncate rounded-md border px-1 text-12"
            >
              {text}
            </Choice>
          ))}
        </Dialog.Popup>
      </Dialog.Portal>
    </Dialog.Root>
  );
}
