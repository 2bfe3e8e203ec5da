import { createContext } from 'react';

/** Whether nothing inside can be changed, not even with a keyboard or a screen reader. */
export const LockedContext = createContext(false);
