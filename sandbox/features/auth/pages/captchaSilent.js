// Plays the part of the captcha that looks at the browser and asks nothing.
(() => {
  const home = new URL(document.currentScript.src).origin;

  window.turnstile = {
    render(_place, { callback, 'error-callback': fail }) {
      fetch(`${home}/captcha/pass`, { method: 'POST' })
        .then((response) => response.json())
        .then(({ data }) => callback(data.pass_token))
        .catch(() => fail('network'));
      return 'sandbox';
    },
    remove() {},
  };
})();
