import { type Listed, marketTypeOf } from '@/data/markets';
import { isEntryShown, type QuickEntry, readQuickEntry } from '@/data/quickEntries';
import { parseDateTime } from '@/lib/dates';
import {
  anything,
  flagOrFalse,
  lenientList,
  orElse,
  ReadError,
  type Reader,
  record,
  sumText,
  text,
  textForm,
  textOrEmpty,
  wholeNumber,
} from '@/lib/read';
import { isUsableLink } from '@/views/quickEntries';

/** What can be searched for, in the order in which it is shown. */
export const KINDS = ['SPOT', 'FUTURES', 'EARN', 'FUNCTION', 'ACTIVITY', 'NOTICE'] as const;
export type HitKind = (typeof KINDS)[number];

const name: Reader<string> = (value) => {
  if (typeof value === 'string' && value !== '') return value;
  throw new ReadError('a text that is not empty', value);
};

/** In milliseconds; null for none. */
const moment: Reader<number | null> = (value) => parseDateTime(String(value ?? '')) || null;

/** "e_btc_usdt" and "BTC/USDT" are both written. */
const symbolName: Reader<string> = (value) =>
  name(value)
    .toUpperCase()
    .replace(/^E_|[/_-]/g, '');

const readSymbol = record({
  symbol: symbolName,
  display: textOrEmpty,
  coinName: textOrEmpty,
  icon: textOrEmpty,
  price: orElse(sumText, ''),
  changeRate: textOrEmpty,
});

const readEarn = record({
  productId: name,
  productName: name,
  coin: name,
  coinName: textOrEmpty,
  annualRate: textOrEmpty,
  productTypeLabel: textOrEmpty,
  icon: textOrEmpty,
});

const readActivity = record({
  activityId: name,
  activityName: name,
  subtitle: textOrEmpty,
  activityUrl: name,
  image: textOrEmpty,
  startTime: moment,
  endTime: moment,
});

/** Of any length. */
const noticeId: Reader<string> = (value) => {
  const id = textForm(value);
  if (/^\d+$/.test(id)) return id;
  throw new ReadError('a number', value);
};

const readNotice = record({ noticeId, title: name, publishTime: moment });
const readFunction = record({ title: name, subTitle: textOrEmpty });

export type SymbolHit = ReturnType<typeof readSymbol> & Listed;
export type EarnHit = ReturnType<typeof readEarn>;
export type ActivityHit = ReturnType<typeof readActivity>;
type NoticeHit = ReturnType<typeof readNotice>;
type FunctionHit = ReturnType<typeof readFunction> & { readonly entry: QuickEntry };

interface Hits {
  readonly SPOT: SymbolHit;
  readonly FUTURES: SymbolHit;
  readonly EARN: EarnHit;
  readonly FUNCTION: FunctionHit;
  readonly ACTIVITY: ActivityHit;
  readonly NOTICE: NoticeHit;
}

export type Hit = { [Kind in HitKind]: { readonly kind: Kind } & Hits[Kind] }[HitKind];

/** A shortcut without a place of its own stands behind the others. */
const functionHit: Reader<FunctionHit> = (value) => ({
  ...readFunction(value),
  entry: readQuickEntry(value, { sort: Number.POSITIVE_INFINITY }),
});

const readers: { readonly [Kind in HitKind]: Reader<Hits[Kind]> } = {
  SPOT: (value) => ({ ...readSymbol(value), market: marketTypeOf('SPOT') }),
  FUTURES: (value) => ({ ...readSymbol(value), market: marketTypeOf('FUTURES') }),
  EARN: readEarn,
  FUNCTION: functionHit,
  ACTIVITY: readActivity,
  NOTICE: readNotice,
};

const kindOf = (type: string): HitKind | undefined =>
  KINDS.find((kind) => kind === type.trim().toUpperCase());

const kindsIn: Reader<readonly HitKind[]> = (value) =>
  lenientList(text)(value).flatMap((type) => kindOf(type) ?? []);

/** What the exchange has found, as it sent it. */
export const readSearchAnswer = record({
  /** As it has understood what was typed. */
  keyword: name,
  groups: lenientList(
    record({
      type: name,
      total: wholeNumber,
      truncated: flagOrFalse,
      items: lenientList(anything),
    }),
  ),
  /** Those that couldn't be searched now. */
  unavailableGroups: kindsIn,
});

export type SearchAnswer = ReturnType<typeof readSearchAnswer>;

export interface HitGroup {
  readonly kind: HitKind;
  readonly hits: readonly Hit[];
  /** How many there are in all; the exchange sends the first of them. */
  readonly total: number;
  readonly isTruncated: boolean;
  readonly isUnavailable: boolean;
}

const sortOf = (hit: Hit) => (hit.kind === 'FUNCTION' ? hit.entry.sort : 0);

/** A hit that is broken, or not meant for this user, hides itself. */
function hitsIn(kind: HitKind, items: readonly unknown[], isSignedIn: boolean): readonly Hit[] {
  const read = orElse<Hits[HitKind] | null>(readers[kind], null);
  const hits = items.flatMap((item) => {
    const hit = read(item);
    return hit ? [{ ...hit, kind } as Hit] : [];
  });
  return (
    hits
      .filter(
        (hit) =>
          hit.kind !== 'FUNCTION' ||
          (hit.entry.isCertain && isUsableLink(hit.entry) && isEntryShown(hit.entry, isSignedIn)),
      )
      // Two without a place of their own differ by no number.
      .toSorted((one, other) => sortOf(one) - sortOf(other) || 0)
  );
}

/** What there is to show: groups with hits, and those that couldn't be searched. */
export function groupsOf(answer: SearchAnswer, isSignedIn: boolean): readonly HitGroup[] {
  return KINDS.map((kind): HitGroup => {
    const group = answer.groups.find(({ type }) => kindOf(type) === kind);
    const hits = hitsIn(kind, group?.items ?? [], isSignedIn);
    const total = kind === 'FUNCTION' ? hits.length : Math.max(group?.total ?? 0, hits.length);
    return {
      kind,
      hits,
      total,
      isTruncated: group?.truncated === true && total > hits.length,
      isUnavailable: answer.unavailableGroups.includes(kind),
    };
  }).filter(({ hits, isUnavailable }) => hits.length > 0 || isUnavailable);
}
