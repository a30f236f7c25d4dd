// Shared by all pages of the website.
const parameters = new URLSearchParams(location.search);
document.documentElement.dataset.theme = parameters.get('theme') ?? 'light';
const chinese = (parameters.get('lang') ?? navigator.language)
  // The exchange calls traditional Chinese `el_GR`.
  .replace('el_GR', 'zh')
  .startsWith('zh');
document.documentElement.lang = chinese ? 'zh' : 'en';
for (const element of document.querySelectorAll('[data-zh]')) {
  if (chinese) element.textContent = element.dataset.zh;
}
document.title = document.querySelector('h1')?.textContent ?? document.title;

let callCount = 0;

/** Calls a method of the app. Never resolves if the app doesn't respond. */
function callApp(method, params = {}) {
  const callback = `answer${++callCount}`;
  return new Promise((resolve) => {
    window[callback] = (value) => {
      const bytes = Uint8Array.from(atob(decodeURIComponent(value)), (char) => char.charCodeAt(0));
      resolve(JSON.parse(new TextDecoder().decode(bytes)));
    };
    window.tembixBridge?.postMessage(JSON.stringify({ method, params, callback }));
  });
}

async function showUser() {
  const userElement = document.querySelector('#user');
  if (!userElement) return;
  const { token } = await callApp('getUserToken');
  const signedOutText = chinese ? '您还未登录' : 'You are not signed in';
  if (!token) {
    userElement.textContent = signedOutText;
    return;
  }
  const response = await fetch('/web/who', { headers: { 'raduvaza-token': token } });
  const { data } = await response.json();
  userElement.textContent = data ? `${chinese ? '您好' : 'Hello'}, ${data.name}` : signedOutText;
}

addEventListener('tembix:native-auth-changed', showUser);
showUser();
