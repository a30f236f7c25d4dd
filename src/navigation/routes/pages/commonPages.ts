import { integer, oneOf, optional, orElse, text } from '@/lib/read';
import { page } from '../PageDefinition';
import { symbolName, upperCaseText } from '../readers';

/** The main page with its tabs, and pages that any feature can open. */
export const commonPages = {
  '/main/:pageIndex/:timestamp': page({
    params: { pageIndex: orElse(integer, 0), timestamp: orElse(integer, 0) },
    takes: {
      symbol: symbolName,
      side: orElse(upperCaseText, ''),
      list: orElse(oneOf('favourites', 'futures', 'spot'), null),
    },
    argumentsInUrl: true,
  }),
  '/goWebView': page({
    needs: { url: text },
    takes: {
      title: optional(text),
      /**
       * For pages of other web sites: URL to which they send the user back. The page is then closed
       * with the full URL.
       */
      endsAt: optional(text),
    },
    returns: text,
  }),
  '/messageCenter': page({ signIn: true }),
  '/error': page({}),
};
