/** Timeout for loading a script. The user has to wait for it. */
const TIMEOUT_MS = 20_000;

const scripts = new Map<string, Promise<void>>();

/**
 * Loads a script of another service into the page, only once. After a failure the next call tries
 * again.
 */
export function loadScript(url: URL): Promise<void> {
  const existing = scripts.get(url.href);
  if (existing) return existing;
  const loading = new Promise<void>((resolve, reject) => {
    const script = document.createElement('script');
    script.src = url.href;
    const fail = () => {
      clearTimeout(timeout);
      // After a timeout the script may still fail later, and would then remove the next attempt.
      script.onerror = null;
      scripts.delete(url.href);
      script.remove();
      reject(new Error(`Loading the script from ${url.host} failed`));
    };
    const timeout = setTimeout(fail, TIMEOUT_MS);
    script.onload = () => {
      clearTimeout(timeout);
      resolve();
    };
    script.onerror = fail;
    document.head.append(script);
  });
  scripts.set(url.href, loading);
  return loading;
}
