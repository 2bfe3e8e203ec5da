export { ConversationScreen as default } from '#/conversations/conversationScreen';
