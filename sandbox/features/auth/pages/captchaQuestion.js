// Replaces the interactive captcha. A tap on the button passes it.
(() => {
  const exchangeOrigin = new URL(document.currentScript.src).origin;

  const TEXTS = {
    en: { title: 'Security verification', yes: 'Tap to verify', close: 'Close' },
    zh: { title: '请完成安全验证', yes: '点击完成验证', close: '关闭' },
  };

  function buttonWith(text, style, onClick) {
    const button = document.createElement('button');
    button.type = 'button';
    button.textContent = text;
    button.style.cssText = `display:block;width:100%;height:44px;border-radius:10px;${style}`;
    button.addEventListener('click', onClick);
    return button;
  }

  window.initGeetest4 = (config, ready) => {
    const handlers = {};
    let result = null;
    let cover = null;

    const setHandler = (name) => (handler) => {
      handlers[name] = handler;
      return captcha;
    };
    const close = () => {
      cover?.remove();
      cover = null;
    };
    const verify = async () => {
      const response = await fetch(`${exchangeOrigin}/captcha/pass`, { method: 'POST' }).catch(
        () => null,
      );
      close();
      if (!response?.ok) return handlers.error?.({ code: '60001', msg: 'Network failure' });
      result = (await response.json()).data;
      handlers.success?.();
    };

    const captcha = {
      onReady(handler) {
        queueMicrotask(handler);
        return captcha;
      },
      onSuccess: setHandler('success'),
      onError: setHandler('error'),
      onClose: setHandler('close'),
      getValidate: () => result ?? false,
      showCaptcha() {
        const texts = String(config.language).startsWith('zh') ? TEXTS.zh : TEXTS.en;
        cover = document.createElement('div');
        cover.setAttribute('role', 'dialog');
        cover.setAttribute('aria-label', texts.title);
        cover.style.cssText =
          'position:fixed;inset:0;z-index:2147483647;display:grid;place-items:center;background:#000b';
        const card = document.createElement('div');
        card.style.cssText =
          'width:280px;padding:20px;border-radius:16px;background:var(--background-color-surface,#202020);color:var(--text-color-primary,#fff);text-align:center;font-size:16px';
        const title = document.createElement('p');
        title.textContent = texts.title;
        title.style.marginBottom = '20px';
        card.append(
          title,
          buttonWith(
            texts.yes,
            'background:var(--background-color-strong,#28d2e5);color:var(--text-color-on-strong,#000);font-weight:500',
            verify,
          ),
          buttonWith(texts.close, 'color:var(--text-color-secondary,#aaa);margin-top:4px', () => {
            close();
            handlers.close?.();
          }),
        );
        cover.append(card);
        document.body.append(cover);
      },
      destroy: close,
    };
    ready(captcha);
  };
})();
