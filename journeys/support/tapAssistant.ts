import type { Page } from 'playwright-core';
import { button } from './shown';

/** Its entry rests half behind the edge: its middle is out of view. */
export const tapAssistant = (page: Page) =>
  button(page, 'Tembix AI').tap({ position: { x: 10, y: 25 } });
