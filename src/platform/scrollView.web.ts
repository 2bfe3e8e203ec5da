/** A browser always ends it where its content does. */
export { ScrollView } from 'react-native';
