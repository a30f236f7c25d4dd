/*
 * Renders a controlled email input whose suggestions are derived from its value on each render.
 * Typing and picking a suggestion both go through `onValueChange` to the parent, and the new value
 * then decides whether the list can stay open. A picked address has a dot in its domain, so it
 * closes the list by itself.
 */
import { Autocomplete } from '@base-ui/react/autocomplete';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { removeInvisible } from '@/lib/text/removeInvisible';
import { ClearButton } from '../Field/ClearButton';
import { FieldBox, type FieldBoxProps, splitFieldProps } from '../Field/FieldBox';
import { useOverlayContainer } from '../overlays/OverlayContainerContext';
import type { NativeInputProps } from '../TextField/TextField';

/**
 * `type` is left out because the field sets it to "email" itself.
 */
interface EmailFieldProps extends FieldBoxProps, Omit<NativeInputProps, 'type'> {
  value: string;
  /**
   * Gets the whole new text: typed or picked text without invisible characters, or an empty string
   * from the clear button.
   */
  onChange: (value: string) => void;
  /** Called when the list of suggestions opens or closes. It needs space below the field. */
  onSuggestionsChange?: ((visible: boolean) => void) | undefined;
}

const DOMAINS = ['gmail.com', 'outlook.com', 'icloud.com', 'yahoo.com', 'qq.com'];

/** Returns suggestions after the "@", until the domain contains a dot. */
function suggestionsFor(text: string): string[] {
  const [name, domain, ...rest] = text.split('@');
  // An empty domain passes, so the list appears right after the "@". A second "@" ends the
  // suggestions.
  if (domain === undefined || rest.length > 0 || domain.includes('.')) return [];
  return DOMAINS.map((suggestedDomain) => `${name}@${suggestedDomain}`);
}

/** Field for an email address, with suggestions for its domain. */
export function EmailField(props: EmailFieldProps) {
  const [box, { value, onChange, onSuggestionsChange, ...input }] = splitFieldProps(props);
  // The list is placed at the whole box and takes its width, not that of the input inside.
  const field = useRef<HTMLDivElement>(null);
  // What the library last asked for. It can be true while there is nothing to suggest, so use
  // `isOpen` for what is shown.
  const [open, setOpen] = useState(false);
  const suggestions = suggestionsFor(value);
  const isOpen = open && suggestions.length > 0;
  // Calls the latest callback without being a dependency of the effect, so a new function from the
  // parent doesn't report the list as closed and opened again.
  const notify = useEffectEvent((visible: boolean) => onSuggestionsChange?.(visible));
  useEffect(() => {
    if (!isOpen) return;
    notify(true);
    // Runs when the list closes and also when the field is unmounted while it is open, so each
    // `true` is followed by a `false`.
    return () => notify(false);
  }, [isOpen]);

  return (
    <Autocomplete.Root
      mode="none"
      openOnInputClick
      items={suggestions}
      value={value}
      // The library clears the field on Escape, so that change is ignored.
      onValueChange={(next, { reason }) =>
        reason !== 'escape-key' && onChange(removeInvisible(next))
      }
      open={isOpen}
      onOpenChange={setOpen}
    >
      <FieldBox
        {...box}
        boxRef={field}
        disabled={input.disabled}
        trailing={
          <>
            {value && !input.disabled && <ClearButton onClear={() => onChange('')} />}
            {box.trailing}
          </>
        }
      >
        {(control) => (
          <Autocomplete.Input
            autoComplete="email"
            autoCapitalize="none"
            spellCheck={false}
            {...input}
            {...control}
            type="email"
            dir="ltr"
            className="field-input h-full"
          />
        )}
      </FieldBox>
      <Autocomplete.Portal container={useOverlayContainer()}>
        <Autocomplete.Positioner anchor={field} sideOffset={4} className="popup-place">
          <Autocomplete.Popup className="menu w-(--anchor-width)" dir="ltr">
            <Autocomplete.List>
              {(address: string) => {
                // Found in every suggestion, and the name before it contains no other "@".
                const at = address.indexOf('@');
                return (
                  <Autocomplete.Item key={address} value={address} className="menu-entry">
                    <span className="truncate">
                      <span className="text-secondary">{address.slice(0, at)}</span>
                      {address.slice(at)}
                    </span>
                  </Autocomplete.Item>
                );
              }}
            </Autocomplete.List>
          </Autocomplete.Popup>
        </Autocomplete.Positioner>
      </Autocomplete.Portal>
    </Autocomplete.Root>
  );
}
