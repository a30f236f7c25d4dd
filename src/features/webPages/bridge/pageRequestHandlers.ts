import { text } from '@/lib/read';
import { dispatchDeepLink } from '@/navigation';
import { APP_VERSION } from '@/platform/config';
import { deviceInfo, screenResolution } from '@/platform/device/deviceInfo';
import { saveToGallery } from '@/platform/images';
import { log } from '@/platform/log';
import { originOf } from '@/platform/webPage';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { copyAndConfirm } from '@/ui-kit/copyAndConfirm';
import { showToast } from '@/ui-kit/Toast/showToast';
import { pageContext } from './addPageContext';
import { decodeBase64Image, type ImageAssembler } from './ImageAssembler';

/** Web page that has sent a request, as the functions in `pageRequestHandlers` see it. */
export interface RequestingPage {
  readonly document: number;
  readonly revision: number;
  readonly images: ImageAssembler;
  /**
   * Returns whether the page that has sent the request is still displayed, for the same user. Must
   * be checked again after every `await`.
   */
  readonly isTrusted: () => boolean;
  readonly setTitle: (title: string) => void;
  readonly load: (url: string) => void;
  readonly close: () => void;
}

type Params = Readonly<Record<string, unknown>>;
type HandlerResult = object | undefined;

const systemVersion = () =>
  deviceInfo().then(
    (device) => device.systemVersion,
    () => 'Unknown Platform',
  );

async function appInfo(): Promise<object> {
  const { theme, ...context } = pageContext();
  return {
    ...context,
    appTheme: theme,
    screensize: screenResolution(),
    appversion: `v ${APP_VERSION}`,
    supportsSecureNativeLogout: true,
    osversion: await systemVersion(),
  };
}

async function saveImage(base64: string, { isTrusted }: RequestingPage) {
  const outcome = await decodeBase64Image(base64)
    .then((image) => (isTrusted() ? saveToGallery(image, `tembix-${Date.now()}.png`) : null))
    .catch(() => 'failed');
  if (!outcome || !isTrusted()) return;
  if (outcome === 'saved') showToast(l10nTranslate('common_saveImageSuccess'), 'success');
  else if (outcome === 'refused') showToast(l10nTranslate('common_noAlbumPermission'), 'warning');
  else showToast(l10nTranslate('common_saveImageFail'), 'warning');
}

/**
 * Requests that the exchange's own pages can send, by method. The page receives the return value if
 * it is still trusted by then.
 */
export const pageRequestHandlers: Readonly<
  Record<string, (page: RequestingPage, params: Params) => HandlerResult | Promise<HandlerResult>>
> = {
  getUserToken: ({ revision }) => ({
    token: currentSession().token,
    sessionRevision: revision,
  }),
  getAppInfo: appInfo,
  closePage: ({ close }) => void close(),
  navAppPage: (_, { page }) => void dispatchDeepLink(text(page)),
  // The text from the page must not get into the app's log.
  printLog: () => void log.debug('Trusted H5 diagnostic event'),
  setTitle: ({ setTitle }, { title }) => void setTitle(text(title)),
  copyToClipboard: (_, { content }) => void copyAndConfirm(text(content)),
  showToast: (_, { content }) => void showToast(text(content)),
  loadWebUrl({ load }, { url }) {
    if (typeof url !== 'string' || !originOf(url)) {
      return { isSuccess: false, message: 'invalid url' };
    }
    load(url);
    return { isSuccess: true, message: 'ok' };
  },
  saveImage(page, params) {
    const part = page.images.addPart(page.document, params);
    if (part?.whole) void saveImage(part.whole, page);
    return part ? { isSuccess: 'true', index: part.index } : undefined;
  },
};
