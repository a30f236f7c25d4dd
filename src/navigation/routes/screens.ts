import type { ComponentType } from 'react';
import { markSettled, noteWait } from '@/lib/markSettled';
import type { PageArguments, RoutePath } from './routeTable';

/**
 * What a feature exports as `routes`: its paths, each with the loader of the screen. The screen's
 * props are the page's arguments.
 */
export type FeatureRoutes = {
  readonly [P in RoutePath]?: () => Promise<ComponentType<PageArguments<P>>>;
};

type Screen = ComponentType<Record<string, unknown>>;

const loadNotFound = async () => (await import('../screens/NotFoundPage')).NotFoundPage;

const loaders = new Map<string, () => Promise<Screen>>([['/error', loadNotFound]]);
const loading = new Map<string, Promise<Screen>>();

/** Called at start-up with the routes that the first page needs. */
export function installScreens(...features: readonly FeatureRoutes[]) {
  for (const routes of features) {
    for (const [path, load] of Object.entries(routes)) {
      loaders.set(path, load as () => Promise<Screen>);
      loading.delete(path);
    }
  }
}

type LoadRoutes = () => Promise<readonly FeatureRoutes[]>;

let loadOthers: LoadRoutes = async () => [];

/** The routes of all features are many: they come with the first page that isn't installed. */
export const provideOtherScreens = (load: LoadRoutes) => {
  loadOthers = load;
};

/** Some pages are there in some builds only. */
async function loadOther(path: RoutePath): Promise<Screen> {
  const routes = (await loadOthers()).find((feature) => feature[path]);
  const load = routes?.[path] as (() => Promise<Screen>) | undefined;
  return load ? load() : loadNotFound();
}

/** Loads a screen when it is first asked for. */
export function loadScreen(path: RoutePath): Promise<Screen> {
  const known = loading.get(path);
  if (known) return known;
  const screen = noteWait(markSettled(loaders.get(path)?.() ?? loadOther(path)));
  loading.set(path, screen);
  return screen;
}

/** The next call loads the screen anew. */
export const forgetScreen = (path: RoutePath) => void loading.delete(path);
