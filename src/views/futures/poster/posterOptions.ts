import { flag, text } from '@/lib/read';
import { storedSetting } from '@/platform/storage';

/**
 * Optional details on a poster, in the order in which they are offered. Contract and prices are
 * always displayed.
 */
export const POSTER_OPTIONS = [
  { value: 'direction', label: 'trade_side' },
  { value: 'roi', label: 'trade_roi' },
  { value: 'income', label: 'trade_income' },
  { value: 'nick', label: 'trade_userNickname' },
  { value: 'invite_code', label: 'trade_inviteCode' },
] as const;

export type PosterOption = (typeof POSTER_OPTIONS)[number]['value'];

const isOption = (name: string): name is PosterOption =>
  POSTER_OPTIONS.some(({ value }) => value === name);

/** Returns whether the poster shows a result, without which it would be pointless. */
const hasResult = (options: readonly PosterOption[]) =>
  options.includes('roi') || options.includes('income');

export function readOptions(stored: string): readonly PosterOption[] {
  const options = stored
    .split(',')
    .map((name) => name.trim())
    .filter(isOption);
  return hasResult(options) ? options : ['roi', ...options];
}

/** Returns whether the option can't be switched off because it is the only result left. */
export const isLastResultOption = (options: readonly PosterOption[], option: PosterOption) =>
  options.includes(option) && !hasResult(options.filter((selected) => selected !== option));

export function toggleOption(
  options: readonly PosterOption[],
  option: PosterOption,
): readonly PosterOption[] {
  if (isLastResultOption(options, option)) return options;
  return options.includes(option)
    ? options.filter((selected) => selected !== option)
    : [...options, option];
}

const hasSelectedOptions = storedSetting('change_share_select_contents', flag, false, {
  of: 'user',
});
const selectedOptions = storedSetting('share_select_contents', text, '', { of: 'user' });

/**
 * Returns the options that the user has chosen. By default, a poster shows only the return, and
 * neither name, amount nor invitation code.
 */
export const storedOptions = () =>
  readOptions(hasSelectedOptions.get() ? selectedOptions.get() : '');

export function storeOptions(options: readonly PosterOption[]) {
  hasSelectedOptions.set(true);
  selectedOptions.set(options.join());
}
