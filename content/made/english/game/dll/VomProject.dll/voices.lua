-- What is said in games that come from the character lessons.
for name, texts in pairs {
    Torch = { opening = "It is dark! Who is there? ", question = "Find %s with your light!", praise = "You found me! %s!", hint = "Good night from %s! " },
    Tree = { opening = "Look at the tree! ", shake = "Shake the tree!", question = "Pick up %s!", praise = "Yes! %s!", hint = "%s! " },
    Peek = { opening = "Who is hiding? ", question = "Catch %s!", praise = "You caught %s!", hint = "Hee hee! You found %s! " },
    Drum = { opening = "Here come the bees! ", question = "When I say %s, beat the drum!", praise = "%s! Boom!", hint = "%s! " },
} do
    for field, text in pairs(texts) do Games[name][field] = text end
end

-- None of the animals that bring the pictures is a word of a lesson. Otherwise "Catch the dog!" could also mean the dog that
-- holds a door.
Games.Peek.animals = { "hamster", "squirrel", "unicorn", "wolf", "orangutan" }
Games.Torch.animals = Games.Peek.animals

function Games.Drum:NameOf(word) return word end  -- "When I say nose, beat the drum!"
