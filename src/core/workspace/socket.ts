/** "connecting" until the server has said that it is ready. */
export type ConnectionState = 'connecting' | 'online' | 'offline';
