import type { ComponentType } from 'react';
import { markSettled, trackScriptLoad } from '@/lib/scriptLoading';
import type { RoutePath, ScreenProps } from './routeTable';

/**
 * Type of the `routes` that each feature exports: a function for each path that loads the screen.
 * The screen receives the page's arguments as props.
 */
export type FeatureRoutes = {
  readonly [P in RoutePath]?: () => Promise<ComponentType<ScreenProps<P>>>;
};

type Screen = ComponentType<Record<string, unknown>>;

const loadNotFound = async () => (await import('../screens/NotFoundPage')).NotFoundPage;

const loaders = new Map<string, () => Promise<Screen>>([['/error', loadNotFound]]);
const loading = new Map<string, Promise<Screen>>();

/** Registers screens. Called at start-up with the routes that the first page needs. */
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

/**
 * Sets the function that loads the routes of all features. As they are many, they are loaded only
 * when a page opens that `installScreens` hasn't registered.
 */
export const provideOtherScreens = (load: LoadRoutes) => {
  loadOthers = load;
};

/** Returns the "not found" page for pages that aren't part of this build. */
async function loadOther(path: RoutePath): Promise<Screen> {
  const routes = (await loadOthers()).find((feature) => feature[path]);
  const load = routes?.[path] as (() => Promise<Screen>) | undefined;
  return load ? load() : loadNotFound();
}

/** Loads a screen once, and returns the same promise from then on. */
export function loadScreen(path: RoutePath): Promise<Screen> {
  const cached = loading.get(path);
  if (cached) return cached;
  const screen = trackScriptLoad(markSettled(loaders.get(path)?.() ?? loadOther(path)));
  loading.set(path, screen);
  return screen;
}

/** Makes the next call of `loadScreen` load the screen again. */
export const forgetScreen = (path: RoutePath) => void loading.delete(path);
