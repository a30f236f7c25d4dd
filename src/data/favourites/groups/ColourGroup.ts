import { integer, list, optional, orElse, type Reader, record, textForm } from '@/lib/read';

/** The stars of one colour, under the exchange's own names. */
export interface ColourGroup {
  /** Missing in the groups that every user begins with. */
  readonly id: string | null;
  /** 1 to 5 */
  readonly colorType: number;
  /** The user may change it; it can be empty. */
  readonly customName: string;
  readonly cssValue: string;
}

const YELLOW = '#FFCC00';

const firstGroup = (colorType: number, customName: string, cssValue: string): ColourGroup => ({
  id: null,
  colorType,
  customName,
  cssValue,
});

export const FIRST_GROUPS: readonly ColourGroup[] = [
  firstGroup(1, 'Yellow', YELLOW),
  firstGroup(2, 'Orange', '#FF7B01'),
  firstGroup(3, 'Purple', '#B43AFE'),
  firstGroup(4, 'Green', '#73D107'),
  firstGroup(5, 'Blue', '#00A8FF'),
];

const readFields = record({
  id: optional(textForm),
  colorType: orElse(integer, 0),
  cssValue: optional(textForm, ''),
});

/** The exchange spells the name's key in several ways. */
const readGroup: Reader<ColourGroup> = (value) => {
  const fields = readFields(value);
  const [, name] =
    Object.entries(value as object).find(([key]) => key.toLowerCase() === 'customname') ?? [];
  return { ...fields, customName: optional(textForm, '')(name).trim() };
};

/** Group 0 is none. */
export const readGroups: Reader<readonly ColourGroup[]> = (value) =>
  list(readGroup)(value).filter(({ colorType }) => colorType !== 0);

/** As CSS writes it: there the opacity comes last, with the exchange first. */
export function colourOf(groups: readonly ColourGroup[], colorType: number): string {
  const { cssValue = '' } = groups.find((one) => one.colorType === colorType) ?? groups[0] ?? {};
  const digits = cssValue.replace('#', '');
  if (!/^([\da-f]{2})?[\da-f]{6}$/i.test(digits)) return YELLOW;
  return `#${digits.slice(-6)}${digits.slice(0, -6)}`;
}
