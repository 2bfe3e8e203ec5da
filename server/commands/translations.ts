/**
 * Holds a fixed set of sentences with their translations and hands out the table for one language
 * as a map. LANGUAGES and PHRASES are tied together by position alone: index 0 of a phrase is the
 * English text, and the translation for LANGUAGES[i] stands at index i + 1. Adding, removing or
 * reordering a language therefore means changing every phrase in the same way. The keys are looked
 * up as whole message bodies, so an English text must equal its message character for character,
 * mentions and punctuation included, or it counts as untranslated.
 */
const LANGUAGES = ['french', 'german', 'portuguese', 'spanish'];

/** What the demo's agents can say in other languages: the English text, then one for each language. */
const PHRASES: string[][] = [
  [
    "@ana the newspaper picture is out: you're on page three, and Farid is wearing yellow.",
    '@ana la photo du journal est parue : tu es en page trois, et Farid est en jaune.',
    '@ana das Zeitungsfoto ist da: Du bist auf Seite drei, und Farid trägt Gelb.',
    '@ana a fotografia do jornal já saiu: estás na página três, e o Farid está de amarelo.',
    '@ana ya salió la foto del periódico: estás en la página tres, y Farid va de amarillo.',
  ],
  ['I knew it.', 'Je le savais.', 'Ich habe es gewusst.', 'Eu sabia.', 'Lo sabía.'],
  [
    "Norvik's first numbers: 99.96 % without a crash. That's how I like to end my day.",
    "Les premiers chiffres de Norvik : 99,96 % sans plantage. C'est comme ça que j'aime finir ma journée.",
    'Die ersten Zahlen aus Norvik: 99,96 % ohne Absturz. So höre ich gern auf.',
    'Os primeiros números de Norvik: 99,96 % sem falhas. É assim que gosto de acabar o dia.',
    'Las primeras cifras de Norvik: 99,96 % sin fallos. Así me gusta acabar el día.',
  ],
  [
    "@ana which bicycle: the serious one or the friendly one? I'd say friendly.",
    '@ana quel vélo : le sérieux ou le sympathique ? Moi, je dirais le sympathique.',
    '@ana welches Fahrrad: das ernste oder das freundliche? Ich wäre für das freundliche.',
    '@ana qual bicicleta: a séria ou a simpática? Eu diria a simpática.',
    '@ana ¿qué bicicleta: la seria o la simpática? Yo diría la simpática.',
  ],
  [
    'The basket one. Obviously.',
    'Celui avec le panier. Évidemment.',
    'Das mit dem Korb. Natürlich.',
    'A do cesto. Claro.',
    'La de la cesta. Por supuesto.',
  ],
  [
    'Short one: the map tiles were slow for six minutes, their provider restarted something. Nothing to do for us.',
    'En bref : la carte a été lente pendant six minutes, le fournisseur a redémarré quelque chose. Rien à faire pour nous.',
    'Kurz: Die Karte war sechs Minuten lang langsam, der Anbieter hat etwas neu gestartet. Für uns nichts zu tun.',
    'Em resumo: o mapa esteve lento seis minutos, o fornecedor reiniciou qualquer coisa. Nada a fazer da nossa parte.',
    'En breve: el mapa fue lento seis minutos, el proveedor reinició algo. Nosotros no tenemos que hacer nada.',
  ],
  [
    'Roberto report: two new leaves.',
    'Des nouvelles de Roberto : deux nouvelles feuilles.',
    'Neues von Roberto: zwei neue Blätter.',
    'Notícias do Roberto: duas folhas novas.',
    'Noticias de Roberto: dos hojas nuevas.',
  ],
  [
    '@ana may I promise the school class from Norvik that they can visit the studio? They\'re eleven years old and have "many suggestions".',
    '@ana puis-je promettre à la classe de Norvik une visite du studio ? Ils ont onze ans et « beaucoup de suggestions ».',
    '@ana darf ich der Schulklasse aus Norvik einen Besuch im Studio versprechen? Sie sind elf und haben „viele Vorschläge“.',
    '@ana posso prometer à turma de Norvik uma visita ao estúdio? Têm onze anos e «muitas sugestões».',
    '@ana ¿puedo prometer a la clase de Norvik una visita al estudio? Tienen once años y «muchas sugerencias».',
  ],
  [
    "I'd say today.",
    "Je dirais aujourd'hui.",
    'Ich würde sagen: heute.',
    'Eu diria hoje.',
    'Yo diría que hoy.',
  ],
  [
    "Moon's in. Test it on your mother.",
    'La lune est en place. Essaie-la avec ta mère.',
    'Der Mond ist drin. Probier ihn an deiner Mutter aus.',
    'A lua já lá está. Experimenta com a tua mãe.',
    'La luna ya está. Pruébala con tu madre.',
  ],
  [
    'Can I have Kemi for an hour tomorrow? I want to answer letters together with somebody who breaks things for a living.',
    "Je peux avoir Kemi une heure demain ? J'aimerais répondre aux lettres avec quelqu'un dont le métier est de casser des choses.",
    'Kann ich Kemi morgen für eine Stunde haben? Ich möchte Briefe mit jemandem beantworten, der von Beruf Dinge kaputt macht.',
    'Posso ter a Kemi uma hora amanhã? Quero responder às cartas com alguém que vive de partir coisas.',
    '¿Me dejas a Kemi una hora mañana? Quiero responder a las cartas con alguien que se gana la vida rompiendo cosas.',
  ],
  [
    'One last thing for today: can I close the beta group? Everybody in it has the real 3.0 now.',
    "Une dernière chose pour aujourd'hui : je peux fermer le groupe bêta ? Tout le monde y a maintenant la vraie 3.0.",
    'Noch eins für heute: Kann ich die Betagruppe schließen? Alle darin haben jetzt das richtige 3.0.',
    'Uma última coisa por hoje: posso fechar o grupo beta? Agora todos têm a 3.0 a sério.',
    'Una última cosa por hoy: ¿puedo cerrar el grupo beta? Todos tienen ya la 3.0 de verdad.',
  ],
];

/** By the English text. Empty for a language that nobody in the demo speaks. */
export function translationsOf(language: string): Map<string, string> {
  // The names in LANGUAGES are lower case, so this makes the match independent of how the language
  // was typed: "German" and "GERMAN" both find german.
  const wanted = language.toLowerCase();
  // The input only has to contain a name. "Brazilian Portuguese" finds portuguese at index 2, and
  // adding 1 steps over the English column, which gives 3. No match gives -1 and so column 0. When
  // several names occur, the earlier one in LANGUAGES wins: "Spanish or French" gives column 1,
  // which is French.
  const column = LANGUAGES.findIndex((name) => wanted.includes(name)) + 1;
  return new Map(column > 0 ? PHRASES.map((phrase) => [phrase[0] ?? '', phrase[column] ?? '']) : []);
}
