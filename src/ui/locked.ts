import { createContext } from 'react';

/** Whether nothing here can be changed, also by whoever gets there without a finger. */
export const LockedContext = createContext(false);
