// Replaces the captcha that usually stays invisible. It always passes.
(() => {
  const exchangeOrigin = new URL(document.currentScript.src).origin;

  window.turnstile = {
    render(_container, { callback, 'error-callback': fail }) {
      fetch(`${exchangeOrigin}/captcha/pass`, { method: 'POST' })
        .then((response) => response.json())
        .then(({ data }) => callback(data.pass_token))
        .catch(() => fail('network'));
      return 'sandbox';
    },
    remove() {},
  };
})();
