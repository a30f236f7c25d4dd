import { l10nTranslate } from '@/texts';
import { openSheet } from '../Sheet/openSheet';
import { showToast } from '../Toast/showToast';
import { type Option, OptionList } from './OptionList';

interface OptionSheetOptions {
  title: string;
  options: readonly (string | Option)[];
  /** Index of the current option. */
  selected?: number | undefined;
}

/**
 * Lets the user choose one of a few options in a sheet. Returns the index of the new option, or
 * undefined if nothing changes.
 */
export async function chooseOption({
  title,
  options,
  selected,
}: OptionSheetOptions): Promise<number | undefined> {
  if (options.length === 0) {
    showToast(l10nTranslate('trade_noData'), 'info');
    return undefined;
  }
  const rows = options.map((option) => (typeof option === 'string' ? { label: option } : option));
  const newIndex = await openSheet<number>({
    title,
    content: (close) => <OptionList options={rows} selected={selected} onSelect={close} />,
  });
  return newIndex === selected ? undefined : newIndex;
}
