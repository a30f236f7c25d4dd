import { isNativeShell } from '../shell';

const LOOK_MS = 100;
const WINDOW = 'popup,width=480,height=720';

/** Where a service leads back to in a browser: only a page of the app's own can be read there. */
export const returnAddressInBrowser = () => `${location.origin}/signed-in.html`;

const isReturn = (address: string, returnAddress: string) =>
  address === returnAddress || address.startsWith(`${returnAddress}#`);

/** Null while the window shows a page of somebody else. */
function addressOf(popup: Window): string | null {
  try {
    return popup.location.href;
  } catch {
    return null;
  }
}

function openWindow(url: URL, returnAddress: string): Promise<string | null> {
  const popup = window.open(url, 'outside-sign-in', WINDOW);
  if (!popup) throw new Error('The browser has blocked the window');
  return new Promise((resolve) => {
    const timer = setInterval(() => {
      const address = addressOf(popup);
      const isBack = address !== null && isReturn(address, returnAddress);
      if (!isBack && !popup.closed) return;
      clearInterval(timer);
      popup.close();
      resolve(isBack ? address : null);
    }, LOOK_MS);
  });
}

async function openInShell(url: URL, returnAddress: string, forgetsLast: boolean) {
  const { DefaultWebViewOptions, InAppBrowser } = await import('@capacitor/inappbrowser');
  const listening: Promise<{ remove(): Promise<void> }>[] = [];
  try {
    return await new Promise<string | null>((resolve, reject) => {
      const watch = InAppBrowser.addListener(
        'browserPageNavigationCompleted',
        ({ url: address }) => {
          if (address && isReturn(address, returnAddress)) resolve(address);
        },
      );
      listening.push(
        watch,
        InAppBrowser.addListener('browserClosed', () => resolve(null)),
      );
      const options = {
        ...DefaultWebViewOptions,
        clearCache: forgetsLast,
        clearSessionCache: forgetsLast,
      };
      InAppBrowser.openInWebView({ url: url.href, options }).catch(reject);
    });
  } finally {
    for (const listener of listening) void listener.then((each) => each.remove());
    void InAppBrowser.close().catch(() => {});
  }
}

interface SignInPageOptions {
  /** The service doesn't remember who signed in last. A browser keeps that to itself. */
  forgetsLast?: boolean;
}

/**
 * Opens the page on which another service asks who the user is. Answers the address that it leads
 * back to, with what it says behind the "#"; null when the user closes the page.
 */
export const openSignInPage = async (
  url: URL,
  returnAddress: string,
  { forgetsLast = false }: SignInPageOptions = {},
): Promise<string | null> =>
  isNativeShell() ? openInShell(url, returnAddress, forgetsLast) : openWindow(url, returnAddress);
