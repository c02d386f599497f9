import { tokenFor } from './identity'
import { answer } from './server'

/** Asks the service without a network, as a signed-in user or as a visitor. */
export const client = (userId?: number, headers: Record<string, string> = {}) =>
  async <T = Record<string, unknown>>(method: string, path: string, body?: object) => {
    const response = await answer(new Request(`http://localhost/${path}`, {
      method,
      headers: { ...(userId && { Authorization: `Bearer ${tokenFor(userId)}` }), 'Content-Type': 'application/json', ...headers },
      body: body ? JSON.stringify(body) : null,
    }))
    const text = await response.text()
    return { status: response.status, body: (text ? JSON.parse(text) : null) as T }
  }
