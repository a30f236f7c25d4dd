// The page's side of the bridge to the app, for pages in an iframe. On a phone, the web view
// provides `tembixBridge` itself. A page calls `tembixBridge.postMessage(JSON.stringify({ method,
// params, callback }))`, and the function named by `callback` receives the response: JSON in
// Base64, percent-encoded.
(() => {
  if (window.tembixBridge || window.parent === window) return;

  const id = Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) =>
    byte.toString(16).padStart(2, '0'),
  ).join('');
  // In a browser, the app is on the domain without `www.` or `m.`. Accept no other parent: a site
  // that frames this page could pose as the app and run any function of the page.
  const app = location.origin.replace(/^(https?:\/\/)(www|m)\./, '$1');
  const queuedMessages = [];
  // The app sends a new number after a sign-in or sign-out. It no longer responds to calls with an
  // earlier one. Null until the app is ready for calls.
  let epoch = null;
  let requests = 0;

  const send = (message) => window.parent.postMessage({ ...message, id }, app);
  const callApp = (message) => send({ tembix: 'call', request: ++requests, epoch, message });

  addEventListener('message', ({ source, origin, data }) => {
    if (source !== window.parent || origin !== app || data?.id !== id) return;
    if (data.tembix === 'epoch') {
      epoch = data.epoch;
      for (const message of queuedMessages.splice(0)) callApp(message);
    } else if (data.tembix === 'answer' && data.payload) {
      const { callback, value } = JSON.parse(data.payload);
      window[callback]?.(value);
    } else if (data.tembix === 'auth') {
      const detail = { revision: data.revision };
      window.dispatchEvent(new CustomEvent('tembix:native-auth-changed', { detail }));
    }
  });

  window.tembixBridge = {
    postMessage(message) {
      if (epoch === null) queuedMessages.push(message);
      else callApp(message);
    },
  };

  const [{ type }] = performance.getEntriesByType('navigation');
  send({ tembix: 'document', address: location.href, isKnown: type === 'back_forward' });
  addEventListener('load', () => send({ tembix: 'title', title: document.title }));
  // Other sites don't allow themselves to be framed, so open their links in a new tab.
  addEventListener('click', (event) => {
    const link = event.target instanceof Element && event.target.closest('a[href]');
    if (!link || link.origin === location.origin || !/^https?:$/.test(link.protocol)) return;
    event.preventDefault();
    window.open(link.href, '_blank', 'noopener');
  });
})();
