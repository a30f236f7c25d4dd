import { builtInPack } from '../builtInPack';
import { textTable } from '../table';

/** Tests see Chinese texts, the language that every text is first written in. */
textTable.setState({ locale: 'zh-Hans-CN', messages: await builtInPack('zh') });
