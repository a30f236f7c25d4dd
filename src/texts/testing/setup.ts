import { builtInTexts } from 'virtual:texts';
import { textTable } from '../table';

/** Tests see Chinese texts, the language that every text is first written in. */
const { default: messages = {} } = (await builtInTexts.zh?.()) ?? {};
textTable.setState({ locale: 'zh-Hans-CN', messages });
