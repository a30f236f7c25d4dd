/**
 * Runs in the provider's page. The identity check there is an iframe that is taller than a phone,
 * with its buttons out of reach. Limits the iframe to the visible height, also while the keyboard
 * is open.
 */
(providerHost, checkHost) => {
  // Accepts a Location as well as a URL. The host includes a port other than the default, so
  // "pay.example:8443" doesn't match "pay.example".
  const isAt = ({ protocol, host }, expectedHost) => protocol === 'https:' && host === expectedHost;
  // The flag lives on the window, so running the script again in the same document adds no second
  // set of observers and listeners.
  if (!isAt(location, providerHost) || window.__tembixKycLayoutFix) return;
  window.__tembixKycLayoutFix = true;

  const STYLE = 'tembix-kyc-layout';
  // The rules stay constant and read the height from this custom property, which is set on the
  // container and inherited by the iframe.
  const HEIGHT = '--tembix-kyc-height';
  const CONTAINER = '#sumsub-websdk-container';
  const RULES = `
    .verif_kyc:has(${CONTAINER}) { height: auto !important; max-height: none !important; overflow: visible !important }
    ${CONTAINER}, ${CONTAINER} iframe { height: var(${HEIGHT}) !important; max-height: none !important }
    ${CONTAINER} { overflow: hidden !important }
    ${CONTAINER} iframe { display: block !important; width: 100% !important }`;
  // Held weakly, so containers that the page has discarded can be freed.
  const scrolledContainers = new WeakSet();

  // An iframe whose src is still empty makes the URL constructor throw, and counts as no match.
  function isIdentityCheck({ src }) {
    try {
      const url = new URL(src);
      return isAt(url, checkHost) && url.pathname.startsWith('/websdk/');
    } catch {
      return false;
    }
  }

  // Both bounds are measured from the top of the layout viewport, like the container's own top.
  // With a visible area from 0 to 500 and an enclosing box that ends at 640, the result is 500.
  // Without such a box, Infinity leaves the decision to the viewport.
  function visibleBottom(container) {
    const { offsetTop, height } = window.visualViewport ?? { offsetTop: 0, height: innerHeight };
    const containerBottom = container.closest('.KycVer-container')?.getBoundingClientRect().bottom;
    return Math.min(offsetTop + height, containerBottom ?? Number.POSITIVE_INFINITY);
  }

  function fitFrame() {
    const container = document.querySelector(CONTAINER);
    if (!container || !Array.from(container.querySelectorAll('iframe')).some(isIdentityCheck))
      return;
    // Checked on each run, so the rules return if the page removes them.
    if (!document.getElementById(STYLE)) {
      const style = document.createElement('style');
      style.id = STYLE;
      style.textContent = RULES;
      document.head.append(style);
    }
    // Scrolls a container back only once, as repeating it would undo the user's own scrolling. It
    // has to come before the measurement below, which depends on the scroll position.
    if (!scrolledContainers.has(container)) {
      scrolledContainers.add(container);
      for (const element of [container, container.closest('.verif_kyc')]) element?.scrollTo(0, 0);
    }
    // Leaves 16 pixels free below. A bottom of 700 and a top of 100.5 give 583.5, so 583px; a
    // negative result becomes 1px.
    const availableHeight = visibleBottom(container) - container.getBoundingClientRect().top - 16;
    const height = `${Math.max(1, Math.floor(availableHeight))}px`;
    // The observer watches style attributes, so this write schedules another run. Skipping an
    // equal value lets the cycle come to rest.
    if (container.style.getPropertyValue(HEIGHT) !== height) {
      container.style.setProperty(HEIGHT, height);
    }
  }

  let isScheduled = false;
  // Merges a burst of changes into one measurement per frame.
  const scheduleFit = () => {
    if (isScheduled) return;
    isScheduled = true;
    requestAnimationFrame(() => {
      // Cleared first, so an error in fitFrame can't block later runs.
      isScheduled = false;
      fitFrame();
    });
  };
  // Starts at the root element to notice an iframe that is inserted later or gets its src later.
  new MutationObserver(scheduleFit).observe(document.documentElement, {
    subtree: true,
    childList: true,
    attributes: true,
    attributeFilter: ['style', 'src'],
  });
  addEventListener('resize', scheduleFit);
  // An on-screen keyboard may shrink only the visual viewport, without a resize of the window.
  window.visualViewport?.addEventListener('resize', scheduleFit);
  scheduleFit();
};
