/*
 * Sample of `HtmlText` with a heading, bold text, a list and a link. The black set inline
 * disappears when the notice is displayed.
 */
import type { Preview } from '../preview/Preview';
import { HtmlText } from './HtmlText';

const NOTICE = `<h3>Maintenance</h3><p style="color: #000">Deposits of <b>SOL</b> pause at 08:00 (UTC).</p>
<ul><li>Trading goes on</li><li>Withdrawals wait</li></ul>
<p>More in the <a href="https://tembix.test/help">help centre</a>.</p>`;

const preview: Preview = {
  notice: <HtmlText html={NOTICE} onLink={() => {}} className="text-14" />,
};

export default preview;
