/** Timeout for loading a script. The user has to wait for it. */
const PATIENCE_MS = 20_000;

const loaded = new Map<string, Promise<void>>();

/**
 * Loads a script of another service into the page, only once. After a failure the next call tries
 * again.
 */
export function loadScript(address: URL): Promise<void> {
  const known = loaded.get(address.href);
  if (known) return known;
  const loading = new Promise<void>((resolve, reject) => {
    const script = document.createElement('script');
    script.src = address.href;
    const fail = () => {
      clearTimeout(patience);
      // After a timeout the script may still fail later, and would then remove the next attempt.
      script.onerror = null;
      loaded.delete(address.href);
      script.remove();
      reject(new Error(`Loading the script from ${address.host} failed`));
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
