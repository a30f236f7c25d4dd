import { flag, text } from '@/lib/read';
import { storedChoice } from '@/platform/storage';

/** What a poster can show beside contract and prices, in the order in which it is offered. */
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

/** Without any figure a poster says nothing. */
const hasResult = (options: readonly PosterOption[]) =>
  options.includes('roi') || options.includes('income');

export function readOptions(stored: string): readonly PosterOption[] {
  const options = stored
    .split(',')
    .map((name) => name.trim())
    .filter(isOption);
  return hasResult(options) ? options : ['roi', ...options];
}

/** The only figure that is left can't be taken away. */
export const isLocked = (options: readonly PosterOption[], option: PosterOption) =>
  options.includes(option) && !hasResult(options.filter((one) => one !== option));

export function toggled(
  options: readonly PosterOption[],
  option: PosterOption,
): readonly PosterOption[] {
  if (isLocked(options, option)) return options;
  return options.includes(option) ? options.filter((one) => one !== option) : [...options, option];
}

const hasChosen = storedChoice('change_share_select_contents', flag, false, { of: 'user' });
const chosen = storedChoice('share_select_contents', text, '', { of: 'user' });

/** As the user has left it; name, amount and code only ever by choice. */
export const storedOptions = () => readOptions(hasChosen.get() ? chosen.get() : '');

export function storeOptions(options: readonly PosterOption[]) {
  hasChosen.set(true);
  chosen.set(options.join());
}
