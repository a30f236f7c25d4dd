// Replaces the captcha that checks the browser without asking the user.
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
