import { ref } from 'vue'

/** The text in a field for messages. It stays until the message has been sent, but the user can already add the next one. */
export function useMessageText() {
  const text = ref('')
  const field = ref<HTMLInputElement>()

  /** Removes the sent message, and keeps text that was added after it. */
  function removeSent(message: string) {
    const remove = () => {
      if (text.value.startsWith(message)) text.value = text.value.slice(message.length)
    }
    // While a phone's keyboard composes a word, `text` doesn't have it yet. A change of the field would repeat the word.
    const isComposing = field.value && field.value.value !== text.value
    if (isComposing) field.value!.addEventListener('compositionend', remove, { once: true })
    else remove()
  }

  return { text, field, removeSent }
}
