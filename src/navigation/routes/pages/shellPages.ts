import { integer, oneOf, optional, orElse, text } from '@/lib/read';
import { page } from '../PageRow';
import { symbolName, upperCaseText } from '../readers';

/** The tab page, the in-app web view, and what every feature may lead to. */
export const shellPages = {
  '/main/:pageIndex/:timestamp': page({
    params: { pageIndex: orElse(integer, 0), timestamp: orElse(integer, 0) },
    takes: {
      symbol: symbolName,
      side: orElse(upperCaseText, ''),
      list: orElse(oneOf('favourites', 'futures', 'spot'), null),
    },
    inAddress: true,
  }),
  '/goWebView': page({
    needs: { url: text },
    takes: {
      title: optional(text),
      /** Where a page of somebody else's leads back to: the address is the answer. */
      endsAt: optional(text),
    },
    answers: text,
  }),
  '/messageCenter': page({ signIn: true }),
  '/error': page({}),
};
