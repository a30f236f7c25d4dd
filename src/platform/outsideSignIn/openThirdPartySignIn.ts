const POLL_INTERVAL_MS = 100;
const POPUP_FEATURES = 'popup,width=480,height=720';

/**
 * Address to which a sign-in service redirects in a browser. It has to be a page of the app,
 * because browsers don't reveal the addresses of other sites' pages.
 */
export const returnAddressInBrowser = () => `${location.origin}/signed-in.html`;

const isReturnAddress = (address: string, returnAddress: string) =>
  address === returnAddress || address.startsWith(`${returnAddress}#`);

/** Returns null while the window shows a page of another site. */
function addressOf(popup: Window): string | null {
  try {
    return popup.location.href;
  } catch {
    return null;
  }
}

/**
 * Opens the sign-in page of another service in a popup window. Returns the address to which the
 * service redirects, with the result after the "#", or null if the user closes the window.
 */
export async function openThirdPartySignIn(
  url: URL,
  returnAddress: string,
): Promise<string | null> {
  const popup = window.open(url, 'outside-sign-in', POPUP_FEATURES);
  if (!popup) throw new Error('The browser has blocked the sign-in window');
  return new Promise((resolve) => {
    const timer = setInterval(() => {
      const address = addressOf(popup);
      const hasReturned = address !== null && isReturnAddress(address, returnAddress);
      if (!hasReturned && !popup.closed) return;
      clearInterval(timer);
      popup.close();
      resolve(hasReturned ? address : null);
    }, POLL_INTERVAL_MS);
  });
}
