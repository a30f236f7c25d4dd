import type { ComponentType, ReactNode } from 'react';
import { onTestFinished } from 'vitest';
import { render } from 'vitest-browser-react';
import '@/ui-kit/styles.css';
import { pageStack, stackedPages } from '../stack/pageStack';
import { pageUrlOf } from '../stack/pageUrl';
import { startNavigation } from '../startNavigation';
import { PageStack } from '../view/PageStack';

interface Options {
  readonly edgeSwipe?: boolean;
  /**
   * Component around the pages, such as `SessionBoundary` if they send requests to the exchange.
   */
  readonly wrapper?: ComponentType<{ children: ReactNode }>;
}

/**
 * The browser goes back asynchronously. Wait for it, otherwise it changes the pages of the next
 * test.
 */
async function waitForUrlUpdate() {
  const top = stackedPages().at(-1);
  const isUpToDate = () => !top || location.pathname + location.search === pageUrlOf(top);
  for (let waits = 0; waits < 20 && !isUpToDate(); waits += 1) {
    await new Promise((resolve) => setTimeout(resolve, 50));
  }
}

/**
 * Opens a URL with the screens that the test has installed. Without a URL, restores the pages from
 * the browser's history, like a reload. To test a feature's pages in the whole app, use `openApp`.
 */
export async function openPages(url?: string, { wrapper, ...options }: Options = {}) {
  if (url) history.pushState(null, '', url);
  pageStack.setState({ pages: [], move: null });
  const stop = startNavigation();
  const screen = await render(
    <div className="h-[800px]">
      <PageStack {...options} />
    </div>,
    wrapper && { wrapper },
  );
  const close = async () => {
    await waitForUrlUpdate();
    stop();
    return screen.unmount();
  };
  onTestFinished(close);
  return { screen, close };
}
