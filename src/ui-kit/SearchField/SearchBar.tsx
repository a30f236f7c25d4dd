import type { ComponentProps } from 'react';
import { useText } from '@/texts';
import { PressableSurface } from '../PressableSurface/PressableSurface';
import { SearchField } from './SearchField';

interface SearchBarProps extends ComponentProps<typeof SearchField> {
  onCancel: () => void;
}

/** Top bar of a search page, with a search field and a "Cancel" button. */
export function SearchBar({ onCancel, ...field }: SearchBarProps) {
  const t = useText();
  return (
    <header className="flex shrink-0 items-center gap-1 bg-page pt-[calc(var(--inset-top)+4px)] pb-2 ps-4">
      <div className="min-w-0 flex-1">
        <SearchField {...field} />
      </div>
      <PressableSurface
        data-leave-button
        onClick={onCancel}
        className="h-11 shrink-0 rounded-lg px-4 text-14"
      >
        {t('common_cancel')}
      </PressableSurface>
    </header>
  );
}
