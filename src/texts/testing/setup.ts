import { loadBuiltInTexts } from '../loadBuiltInTexts';
import { textTable } from '../textTable';

/** Tests use Chinese texts, because every text is written in Chinese first. */
textTable.setState({ locale: 'zh-Hans-CN', messages: await loadBuiltInTexts('zh') });
