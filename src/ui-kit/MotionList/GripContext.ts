import { createContext, type HTMLAttributes } from 'react';

/** Where a row is taken to be moved: anywhere at once, anywhere by a finger that stays, or at its handle. */
export type Grip = 'press' | 'hold' | 'handle';

/** What makes an element the handle of the row around it. */
export const GripContext = createContext<HTMLAttributes<HTMLElement>>({});
