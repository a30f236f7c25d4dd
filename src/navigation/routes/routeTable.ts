import type { PageDefinition, Readers } from './PageDefinition';
import { accountPages } from './pages/accountPages';
import { assetPages } from './pages/assetPages';
import { cardPages } from './pages/cardPages';
import { commonPages } from './pages/commonPages';
import { investPages } from './pages/investPages';
import { marketPages } from './pages/marketPages';
import { noticePages } from './pages/noticePages';
import { signInPages } from './pages/signInPages';

/**
 * All pages of the app, with their arguments and whether they need a signed-in user. The features
 * provide the screens.
 */
export const routeTable = {
  ...commonPages,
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
type Part<P extends RoutePath, K extends keyof PageDefinition> = Table[P] extends PageDefinition
  ? Exclude<Table[P][K], undefined>
  : never;

/** Props of the screen. */
export type ScreenProps<P extends RoutePath> = Values<Part<P, 'params'>> &
  Values<Part<P, 'needs'>> &
  Values<Part<P, 'takes'>>;

/** Arguments to pass when opening the page. */
export type PageExtra<P extends RoutePath> = Values<Part<P, 'needs'>> & Optional<Part<P, 'takes'>>;

/**
 * Value that the page can be closed with. The opener may also receive undefined, as the user can
 * always go back.
 */
export type PageReturnValue<P extends RoutePath> = ReturnType<Part<P, 'returns'>>;

/** Path with its `:` segments filled in. */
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
