import type { ComponentType } from 'react';
import type { MessageActionProps } from './types';

/** The entry "Save to knowledge"; null for as long as there is none. */
export const KnowledgeAction: ComponentType<MessageActionProps> | null = null;
