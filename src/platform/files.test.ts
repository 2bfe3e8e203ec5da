import { appendFile } from './files';

const PhoneForm = jest.requireActual('react-native/Libraries/Network/FormData').default;

test('a file reaches the server under its own name', async () => {
  const form = new PhoneForm();
  const uri = 'file:///cache/1.pdf';
  await appendFile(form, 'file', { uri, name: 'Plan für "Q3" 50%.pdf', type: 'application/pdf' });
  expect(form.getParts()).toMatchObject([
    {
      uri,
      headers: {
        'content-disposition': 'form-data; name="file"; filename="Plan für %22Q3%22 50%.pdf"',
        'content-type': 'application/pdf',
      },
    },
  ]);
});
