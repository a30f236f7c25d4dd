const loaded = new Map<string, Promise<void>>();

/** Runs a script of another service in the page, once; after a failure the next call tries again. */
export function loadScript(address: URL): Promise<void> {
  const known = loaded.get(address.href);
  if (known) return known;
  const loading = new Promise<void>((resolve, reject) => {
    const script = document.createElement('script');
    script.src = address.href;
    script.onload = () => resolve();
    script.onerror = () => {
      loaded.delete(address.href);
      script.remove();
      reject(new Error(`${address.host} can't be reached`));
    };
    document.head.append(script);
  });
  loaded.set(address.href, loading);
  return loading;
}
