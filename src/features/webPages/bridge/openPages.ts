import { closePage, untilOnTop } from '@/navigation';
import { WebPage } from './WebPage';

interface Standing {
  readonly key: string;
  readonly closed: Promise<unknown>;
}

const pages = new Map<string, WebPage>();

/** The web page on a page of the stack: a sign-out builds that anew, but not what it shows. */
export function webPageOf({ key, closed }: Standing, address: string, title: string): WebPage {
  const known = pages.get(key);
  if (known) return known;
  const page = new WebPage(address, title, {
    close: () => void closePage(key),
    untilOnTop: () => untilOnTop(key),
  });
  pages.set(key, page);
  void closed.then(() => {
    pages.delete(key);
    page.close();
  });
  return page;
}
