import { type RefObject, useEffect } from 'react';

const APP = 'Tembix';
/** Longer than the slowest page needs to show its title; some have none. */
const PATIENCE_MS = 10_000;

const isHidden = (node: Node) => node instanceof Element && node.ariaHidden === 'true';

function textOf(node: Node) {
  if (!(node instanceof HTMLElement)) return node.textContent;
  // biome-ignore lint/performance/useDomNodeTextContent: words on lines of their own don't run together
  return ` ${node.innerText} `;
}

/** Without the old words of a title that is fading over to new ones. */
const wordsOf = (heading: Element) =>
  [...heading.childNodes]
    .filter((node) => !isHidden(node))
    .map(textOf)
    .join('')
    .replace(/\s+/g, ' ')
    .trim();

const headingOf = (page: Element) =>
  [...page.querySelectorAll('h1')].find((heading) => heading.getClientRects().length > 0);

/**
 * Gives the page on top the name that its heading shows, and the document too: so a screen reader tells
 * which page has opened. `location` changes with the tab of the main page.
 */
export function usePageTitle(
  page: RefObject<HTMLElement | null>,
  isOnTop: boolean,
  location: string,
) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: another tab has another heading
  useEffect(() => {
    const element = page.current;
    if (!isOnTop || !element) return;
    const changes = new MutationObserver(() => name());
    let heading: Element | undefined;
    const name = () => {
      if (!heading?.isConnected) {
        heading = headingOf(element);
        if (!heading) return;
        // The rest of a page changes with every price.
        changes.disconnect();
        changes.observe(heading, { childList: true, characterData: true, subtree: true });
      }
      const words = wordsOf(heading);
      if (element.ariaLabel === words) return;
      element.ariaLabel = words;
      document.title = words ? `${words} · ${APP}` : APP;
      // It had the focus before it had a name: only a new focus is told.
      if (document.activeElement !== element) return;
      element.blur();
      element.focus({ preventScroll: true });
    };
    element.ariaLabel = null;
    document.title = APP;
    changes.observe(element, { childList: true, subtree: true });
    name();
    const giveUp = setTimeout(() => !heading && changes.disconnect(), PATIENCE_MS);
    return () => {
      clearTimeout(giveUp);
      changes.disconnect();
    };
  }, [page, isOnTop, location]);
}
