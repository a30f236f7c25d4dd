import { marketTypeOf, type SymbolRef } from '@/data/markets';
import { isEntryVisible, type QuickEntry, readQuickEntry } from '@/data/quickEntries';
import { parseDateTime } from '@/lib/dates';
import {
  anything,
  flagOrFalse,
  lenientList,
  looseDecimal,
  orElse,
  ReadError,
  type Reader,
  record,
  scalarText,
  text,
  textOrEmpty,
  wholeNumber,
} from '@/lib/read';
import { isUsableLink } from '@/views/quickEntries';

/** Kinds of search results, in display order. `FUNCTION` is a shortcut to a page of the app. */
export const HIT_KINDS = ['SPOT', 'FUTURES', 'EARN', 'FUNCTION', 'ACTIVITY', 'NOTICE'] as const;
export type HitKind = (typeof HIT_KINDS)[number];

const nonEmptyText: Reader<string> = (value) => {
  if (typeof value === 'string' && value !== '') return value;
  throw new ReadError('a non-empty string', value);
};

/** Reads a time, in milliseconds. Null if there is none. */
const timeOrNull: Reader<number | null> = (value) => parseDateTime(String(value ?? '')) || null;

/** Reads "BTCUSDT", which the exchange also writes as "e_btc_usdt" or "BTC/USDT". */
const symbolName: Reader<string> = (value) =>
  nonEmptyText(value)
    .toUpperCase()
    .replace(/^E_|[/_-]/g, '');

const readSymbol = record({
  symbol: symbolName,
  display: textOrEmpty,
  coinName: textOrEmpty,
  icon: textOrEmpty,
  price: orElse(looseDecimal, ''),
  changeRate: textOrEmpty,
});

const readEarn = record({
  productId: nonEmptyText,
  productName: nonEmptyText,
  coin: nonEmptyText,
  coinName: textOrEmpty,
  annualRate: textOrEmpty,
  productTypeLabel: textOrEmpty,
  icon: textOrEmpty,
});

const readActivity = record({
  activityId: nonEmptyText,
  activityName: nonEmptyText,
  subtitle: textOrEmpty,
  activityUrl: nonEmptyText,
  image: textOrEmpty,
  startTime: timeOrNull,
  endTime: timeOrNull,
});

/** A number of any length, therefore kept as a string. */
const noticeId: Reader<string> = (value) => {
  const id = scalarText(value);
  if (/^\d+$/.test(id)) return id;
  throw new ReadError('a number', value);
};

const readNotice = record({ noticeId, title: nonEmptyText, publishTime: timeOrNull });
const readFunction = record({ title: nonEmptyText, subTitle: textOrEmpty });

export type SymbolHit = ReturnType<typeof readSymbol> & SymbolRef;
export type EarnHit = ReturnType<typeof readEarn>;
export type ActivityHit = ReturnType<typeof readActivity>;
type NoticeHit = ReturnType<typeof readNotice>;
type FunctionHit = ReturnType<typeof readFunction> & { readonly entry: QuickEntry };

interface HitByKind {
  readonly SPOT: SymbolHit;
  readonly FUTURES: SymbolHit;
  readonly EARN: EarnHit;
  readonly FUNCTION: FunctionHit;
  readonly ACTIVITY: ActivityHit;
  readonly NOTICE: NoticeHit;
}

export type Hit = { [Kind in HitKind]: { readonly kind: Kind } & HitByKind[Kind] }[HitKind];

/** Shortcuts without a sort number are listed last. */
const readFunctionHit: Reader<FunctionHit> = (value) => ({
  ...readFunction(value),
  entry: readQuickEntry(value, { sort: Number.POSITIVE_INFINITY }),
});

const readers: { readonly [Kind in HitKind]: Reader<HitByKind[Kind]> } = {
  SPOT: (value) => ({ ...readSymbol(value), market: marketTypeOf('SPOT') }),
  FUTURES: (value) => ({ ...readSymbol(value), market: marketTypeOf('FUTURES') }),
  EARN: readEarn,
  FUNCTION: readFunctionHit,
  ACTIVITY: readActivity,
  NOTICE: readNotice,
};

const kindOf = (type: string): HitKind | undefined =>
  HIT_KINDS.find((kind) => kind === type.trim().toUpperCase());

const readKinds: Reader<readonly HitKind[]> = (value) =>
  lenientList(text)(value).flatMap((type) => kindOf(type) ?? []);

/** Reads the response to a search. The hits themselves are read by `groupsOf`. */
export const readSearchResponse = record({
  /** The keyword as the exchange has interpreted it. */
  keyword: nonEmptyText,
  groups: lenientList(
    record({
      type: nonEmptyText,
      total: wholeNumber,
      truncated: flagOrFalse,
      items: lenientList(anything),
    }),
  ),
  /** Kinds that couldn't be searched this time. */
  unavailableGroups: readKinds,
});

export type SearchResponse = ReturnType<typeof readSearchResponse>;

export interface HitGroup {
  readonly kind: HitKind;
  readonly hits: readonly Hit[];
  /** Number of all hits. The exchange sends only the first ones. */
  readonly total: number;
  readonly isTruncated: boolean;
  readonly isUnavailable: boolean;
}

const sortOf = (hit: Hit) => (hit.kind === 'FUNCTION' ? hit.entry.sort : 0);

/** Returns the hits, without those that are malformed or not meant for this user. */
function hitsIn(kind: HitKind, items: readonly unknown[], isSignedIn: boolean): readonly Hit[] {
  const read = orElse<HitByKind[HitKind] | null>(readers[kind], null);
  const hits = items.flatMap((item) => {
    const hit = read(item);
    return hit ? [{ ...hit, kind } as Hit] : [];
  });
  return (
    hits
      .filter(
        (hit) =>
          hit.kind !== 'FUNCTION' ||
          (hit.entry.isCertain && isUsableLink(hit.entry) && isEntryVisible(hit.entry, isSignedIn)),
      )
      // For two shortcuts without a sort number, the difference is NaN.
      .toSorted((one, other) => sortOf(one) - sortOf(other) || 0)
  );
}

/** Returns the groups to display: those with hits, and those that couldn't be searched. */
export function groupsOf(response: SearchResponse, isSignedIn: boolean): readonly HitGroup[] {
  return HIT_KINDS.map((kind): HitGroup => {
    const group = response.groups.find(({ type }) => kindOf(type) === kind);
    const hits = hitsIn(kind, group?.items ?? [], isSignedIn);
    const total = kind === 'FUNCTION' ? hits.length : Math.max(group?.total ?? 0, hits.length);
    return {
      kind,
      hits,
      total,
      isTruncated: group?.truncated === true && total > hits.length,
      isUnavailable: response.unavailableGroups.includes(kind),
    };
  }).filter(({ hits, isUnavailable }) => hits.length > 0 || isUnavailable);
}
