/*
 * Offers shortcuts that fill a field owned by the caller. The clipboard is read here, but its text
 * is passed on as it is, so cleaning it is up to `onPaste`. The address book button only calls its
 * callback.
 */
import { BookUser, ClipboardPaste } from 'lucide-react';
import type { ReactNode } from 'react';
import { readClipboardText } from '@/platform/clipboard';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';

interface FillButtonsProps {
  readonly onPaste: (text: string) => void;
  readonly onAddressBook?: (() => void) | undefined;
  /** Further buttons that fill the field. */
  readonly children?: ReactNode;
}

/** Buttons that fill a recipient field, as nobody types an address by hand. */
export function FillButtons({ onPaste, onAddressBook, children }: FillButtonsProps) {
  const t = useText();
  async function paste() {
    const text = await readClipboardText();
    // An empty clipboard doesn't call `onPaste`, so what the field already contains isn't
    // overwritten with nothing.
    if (text) onPaste(text);
  }
  return (
    <span className="-me-1 flex gap-5 text-secondary">
      <IconButton size="small" icon={ClipboardPaste} label={t('common_paste')} onClick={paste} />
      {onAddressBook && (
        <IconButton
          size="small"
          icon={BookUser}
          label={t('assets_dwAddressBook')}
          onClick={onAddressBook}
        />
      )}
      {children}
    </span>
  );
}
