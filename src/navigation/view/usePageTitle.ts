import { type RefObject, useEffect } from 'react';

const APP_NAME = 'Tembix';
/**
 * Time to wait for a heading, which some pages don't have. Longer than the slowest page needs to
 * show it.
 */
const HEADING_TIMEOUT_MS = 10_000;

const isHidden = (node: Node) => node instanceof Element && node.ariaHidden === 'true';

function textOf(node: Node) {
  if (!(node instanceof HTMLElement)) return node.textContent;
  // biome-ignore lint/performance/useDomNodeTextContent: `innerText` separates words on different lines
  return ` ${node.innerText} `;
}

/** Returns the text of the heading, without an old title that is still fading out. */
const titleOf = (heading: Element) =>
  [...heading.childNodes]
    .filter((node) => !isHidden(node))
    .map(textOf)
    .join('')
    .replace(/\s+/g, ' ')
    .trim();

const headingOf = (page: Element) =>
  [...page.querySelectorAll('h1')].find((heading) => heading.getClientRects().length > 0);

/**
 * Names the top page and the document after the page's heading, so that screen readers announce
 * which page has opened. `location` changes with the tab of the main page.
 */
export function usePageTitle(
  page: RefObject<HTMLElement | null>,
  isOnTop: boolean,
  location: string,
) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: each tab has its own heading
  useEffect(() => {
    const element = page.current;
    if (!isOnTop || !element) return;
    const observer = new MutationObserver(() => updateTitle());
    let heading: Element | undefined;
    const updateTitle = () => {
      if (!heading?.isConnected) {
        heading = headingOf(element);
        if (!heading) return;
        // From here on, observe only the heading, as the rest of the page changes with every price.
        observer.disconnect();
        observer.observe(heading, { childList: true, characterData: true, subtree: true });
      }
      const title = titleOf(heading);
      if (element.ariaLabel === title) return;
      element.ariaLabel = title;
      document.title = title ? `${title} · ${APP_NAME}` : APP_NAME;
      // The page had the focus before it had a name. Screen readers announce the name only if it
      // receives the focus again.
      if (document.activeElement !== element) return;
      element.blur();
      element.focus({ preventScroll: true });
    };
    element.ariaLabel = null;
    document.title = APP_NAME;
    observer.observe(element, { childList: true, subtree: true });
    updateTitle();
    const giveUp = setTimeout(() => !heading && observer.disconnect(), HEADING_TIMEOUT_MS);
    return () => {
      clearTimeout(giveUp);
      observer.disconnect();
    };
  }, [page, isOnTop, location]);
}
