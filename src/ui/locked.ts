import { createContext } from 'react';

/** Whether nothing inside can be changed, also not with a keyboard or a screen reader. */
export const LockedContext = createContext(false);
