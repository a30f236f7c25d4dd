import type { PageRow, Readers } from './PageRow';
import { accountPages } from './pages/accountPages';
import { assetPages } from './pages/assetPages';
import { cardPages } from './pages/cardPages';
import { investPages } from './pages/investPages';
import { marketPages } from './pages/marketPages';
import { noticePages } from './pages/noticePages';
import { shellPages } from './pages/shellPages';
import { signInPages } from './pages/signInPages';

/** Every page of the app. Features add the screens; who may see one and what it takes stands here. */
export const routeTable = {
  ...shellPages,
  ...signInPages,
  ...accountPages,
  ...marketPages,
  ...assetPages,
  ...cardPages,
  ...investPages,
  ...noticePages,
};

type Table = typeof routeTable;
export type RoutePath = keyof Table;

type Values<R> = R extends Readers ? { [K in keyof R]: ReturnType<R[K]> } : unknown;
type Optional<R> = R extends Readers
  ? { [K in keyof R]?: ReturnType<R[K]> | null | undefined }
  : unknown;
type Part<P extends RoutePath, K extends keyof PageRow> = Table[P] extends PageRow
  ? Exclude<Table[P][K], undefined>
  : never;

/** What the screen of a path gets as its props. */
export type PageArguments<P extends RoutePath> = Values<Part<P, 'params'>> &
  Values<Part<P, 'needs'>> &
  Values<Part<P, 'takes'>>;

/** What the opener of a path hands over. */
export type PageExtra<P extends RoutePath> = Values<Part<P, 'needs'>> & Optional<Part<P, 'takes'>>;

/** What the page of a path answers; undefined too, as every page can be left without. */
export type PageAnswer<P extends RoutePath> = ReturnType<Part<P, 'answers'>>;

/** A path with its ":" segments filled in. */
export type AppLocation =
  | Exclude<RoutePath, `${string}:${string}`>
  | '/'
  | '/main'
  | `/main/${number}/${number}`
  | `/coinKline/${'spot' | 'future'}`;

export type PathOf<L extends AppLocation> = L extends RoutePath
  ? L
  : L extends `/coinKline/${string}`
    ? '/coinKline/:symbolType'
    : '/main/:pageIndex/:timestamp';
