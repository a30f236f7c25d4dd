/** Whoever asked for it is held up meanwhile. */
const PATIENCE_MS = 20_000;

const loaded = new Map<string, Promise<void>>();

/** Runs a script of another service in the page, once; after a failure the next call tries again. */
export function loadScript(address: URL): Promise<void> {
  const known = loaded.get(address.href);
  if (known) return known;
  const loading = new Promise<void>((resolve, reject) => {
    const script = document.createElement('script');
    script.src = address.href;
    const fail = () => {
      clearTimeout(patience);
      // Given up, it can still fail by itself: by then the next try has begun.
      script.onerror = null;
      loaded.delete(address.href);
      script.remove();
      reject(new Error(`${address.host} can't be reached`));
    };
    const patience = setTimeout(fail, PATIENCE_MS);
    script.onload = () => {
      clearTimeout(patience);
      resolve();
    };
    script.onerror = fail;
    document.head.append(script);
  });
  loaded.set(address.href, loading);
  return loading;
}
