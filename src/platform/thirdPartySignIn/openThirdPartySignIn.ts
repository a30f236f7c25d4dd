const POLL_INTERVAL_MS = 100;
const POPUP_FEATURES = 'popup,width=480,height=720';

/**
 * URL to which a sign-in service redirects in a browser. It has to be a page of the app, because
 * browsers don't reveal the URLs of other sites' pages.
 */
export const returnUrlInBrowser = () => `${location.origin}/signed-in.html`;

const isReturnUrl = (url: string, returnUrl: string) =>
  url === returnUrl || url.startsWith(`${returnUrl}#`);

/** Returns null while the window shows a page of another site. */
function urlOf(popup: Window): string | null {
  try {
    return popup.location.href;
  } catch {
    return null;
  }
}

/**
 * Opens the sign-in page of another service in a popup window. Returns the URL to which the service
 * redirects, with the result after the "#", or null if the user closes the window.
 */
export async function openThirdPartySignIn(url: URL, returnUrl: string): Promise<string | null> {
  const popup = window.open(url, 'third-party-sign-in', POPUP_FEATURES);
  if (!popup) throw new Error('The browser has blocked the sign-in window');
  return new Promise((resolve) => {
    const timer = setInterval(() => {
      const currentUrl = urlOf(popup);
      const hasReturned = currentUrl !== null && isReturnUrl(currentUrl, returnUrl);
      if (!hasReturned && !popup.closed) return;
      clearInterval(timer);
      popup.close();
      resolve(hasReturned ? currentUrl : null);
    }, POLL_INTERVAL_MS);
  });
}
