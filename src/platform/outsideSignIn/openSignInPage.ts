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

/**
 * Opens the page on which another service asks who the user is, in a window of the browser. Answers the
 * address that it leads back to, with what it says behind the "#"; null when the user closes the window.
 */
export async function openSignInPage(url: URL, returnAddress: string): Promise<string | null> {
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
