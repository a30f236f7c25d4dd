import type { ComponentType, ReactNode } from 'react';
import { onTestFinished } from 'vitest';
import { render } from 'vitest-browser-react';
import '@/ui-kit/styles.css';
import { addressOf } from '../stack/address';
import { pageStack, stackedPages } from '../stack/pageStack';
import { startNavigation } from '../startNavigation';
import { PageStack } from '../view/PageStack';

interface Options {
  readonly edgeSwipe?: boolean;
  /** What pages find around them: `AccountView`, for those that ask the exchange. */
  readonly wrapper?: ComponentType<{ children: ReactNode }>;
}

/** The browser goes back in its own time: what comes late would move the pages of the next test. */
async function addressFollows() {
  const top = stackedPages().at(-1);
  const isThere = () => !top || location.pathname + location.search === addressOf(top);
  for (let waits = 0; waits < 20 && !isThere(); waits += 1) {
    await new Promise((resolve) => setTimeout(resolve, 50));
  }
}

/**
 * Starts the pages that the test has installed at an address, or, without one, where the browser's
 * history is: a reload. A feature's pages are tried in the whole app, by `openApp`.
 */
export async function openPages(address?: string, { wrapper, ...options }: Options = {}) {
  if (address) history.pushState(null, '', address);
  pageStack.setState({ pages: [], move: null });
  const stop = startNavigation();
  const screen = await render(
    <div className="h-[800px]">
      <PageStack {...options} />
    </div>,
    wrapper && { wrapper },
  );
  const close = async () => {
    await addressFollows();
    stop();
    return screen.unmount();
  };
  onTestFinished(close);
  return { screen, close };
}
