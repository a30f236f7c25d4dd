/*
 * Shows both ends: only the first step reached, and all three steps reached.
 */
import type { Preview } from '../preview/Preview';
import { StepIndicator } from './StepIndicator';

const preview: Preview = {
  'the first of two': <StepIndicator steps={['基本信息', '卡片充值']} current={0} />,
  'the last of three': <StepIndicator steps={['基本信息', '证件信息', '卡片充值']} current={2} />,
};

export default preview;
